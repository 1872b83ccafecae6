import type { ReactNode } from 'react'
import { GuestBackdropLines } from '@/components/frame/guest-backdrop-lines'
import { ProductLogo } from '@/components/kit/foundations/product-logo'
import { useIsMobile } from '@/hooks/use-is-mobile'
import { TeamDemoAnimation } from './team-demo-animation'

type TeamShowcaseLayoutProps = { teamName: string; children: ReactNode }

/** A whole page about one team: what there is to say, and beside it how a team works. */
export function TeamShowcaseLayout({ teamName, children }: TeamShowcaseLayoutProps) {
  const isMobile = useIsMobile()
  return (
    <div className="relative flex min-h-dvh flex-col bg-base-background-muted">
      <GuestBackdropLines />
      <header className="relative flex justify-end p-4 sm:p-8">
        <ProductLogo height={28} />
      </header>
      <main className="relative mx-auto flex w-full max-w-5xl grow items-center gap-16 px-4 pb-12 sm:px-8">
        <div className="flex min-w-0 flex-1 flex-col items-start gap-6">{children}</div>
        {!isMobile && (
          <div className="flex flex-1 justify-center">
            <TeamDemoAnimation teamName={teamName} />
          </div>
        )}
      </main>
    </div>
  )
}
