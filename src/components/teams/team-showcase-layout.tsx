import type { ReactNode } from 'react'
import { useIsMobile } from '@/hooks/use-is-mobile'
import { TeamDemoAnimation } from './team-demo-animation'
import { TeamPageFrame } from './team-page-frame'

type TeamShowcaseLayoutProps = { teamName: string; children: ReactNode }

/** A whole page about one team: what there is to say, and beside it how a team works. */
export function TeamShowcaseLayout({ teamName, children }: TeamShowcaseLayoutProps) {
  const isMobile = useIsMobile()
  return (
    <TeamPageFrame>
      <div className="relative mx-auto flex w-full max-w-5xl grow items-center gap-16 px-4 pb-12 sm:px-8">
        <div className="flex min-w-0 flex-1 flex-col items-start gap-6">{children}</div>
        {!isMobile && (
          <div className="flex flex-1 justify-center">
            <TeamDemoAnimation teamName={teamName} />
          </div>
        )}
      </div>
    </TeamPageFrame>
  )
}
