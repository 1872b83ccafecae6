import { useId, type ReactNode } from 'react'
import { cn } from 'tailwind-variants'
import { Badge } from '@/components/kit/status/badge'
import { t } from '@/i18n'
import { teamRoleLabelKey } from '@/services/teams'
import type { TeamRole } from '@/services/users'

type TeamListGroupProps = { label: string; count: number; children: ReactNode }

export function TeamListGroup({ label, count, children }: TeamListGroupProps) {
  const id = useId()
  return (
    <section aria-labelledby={id} className="py-4 last:pb-0">
      <h3 id={id} className="pb-2 text-sm font-semibold">
        {label} <span className="font-normal text-base-foreground-muted">{count}</span>
      </h3>
      <ul className="divide-y divide-base-border">{children}</ul>
    </section>
  )
}

type TeamListRowProps = {
  avatar: ReactNode
  identity: ReactNode
  role: ReactNode
  action?: ReactNode
  isHighlighted?: boolean
}

/** Who, as what, and what can be done about it. In a narrow page the role stands below the name. */
export const TeamListRow = ({ avatar, identity, role, action, isHighlighted = false }: TeamListRowProps) => (
  <li
    className={cn(
      'grid grid-cols-[auto_minmax(0,1fr)_2rem] items-center gap-x-3 gap-y-2 py-3',
      '@xl/page:grid-cols-[auto_minmax(0,1fr)_10rem_2rem]',
      isHighlighted && '-mx-3 rounded-md bg-base-background-muted px-3',
    )}
  >
    {avatar}
    <div className="min-w-0 text-sm">{identity}</div>
    <div className="order-1 col-span-2 col-start-2 @xl/page:order-none @xl/page:col-auto">{role}</div>
    <div className="justify-self-end">{action}</div>
  </li>
)

export const TeamRoleBadge = ({ role }: { role: TeamRole }) => (
  <Badge appearance="outline" color="default" size="xs">
    {t(teamRoleLabelKey(role))}
  </Badge>
)
