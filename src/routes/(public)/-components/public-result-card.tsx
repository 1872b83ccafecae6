import type { ReactNode } from 'react'
import { Card } from '@/components/kit/status/card'

type PublicResultCardProps = { icon: ReactNode; title: string; body: string; children: ReactNode }

/** How something ended that began elsewhere, and what to do next. */
export const PublicResultCard = ({ icon, title, body, children }: PublicResultCardProps) => (
  <Card className="flex w-full max-w-md flex-col border border-base-border text-center">
    <span aria-hidden className="mx-auto">
      {icon}
    </span>
    <h1 className="mt-4 text-xl font-semibold">{title}</h1>
    <p className="mt-2 mb-6 text-base-foreground-muted">{body}</p>
    {children}
  </Card>
)
