import { WhatsNewUnseenDot } from '@/components/announcements/whats-new-unseen-dot'
import { DropdownMenu } from '@/components/kit/overlays/dropdown-menu'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { useMe } from '@/services/users'

type UserMenuTriggerProps = { collapsed: boolean; hasUnseenUpdates: boolean }

export function UserMenuTrigger({ collapsed, hasUnseenUpdates }: UserMenuTriggerProps) {
  const { data: name = '' } = useMe({ select: (user) => user.name.trim() })
  const nameWhenFolded = collapsed ? name : undefined
  return (
    <DropdownMenu.Trigger
      aria-label={hasUnseenUpdates ? t('sidebar.userMenuWithUpdates', { name }) : nameWhenFolded}
      className={[
        'flex h-11 w-full items-center gap-3 p-1 text-left text-sm font-medium transition-colors focus-ring-inset',
        'hover:bg-base-background/70 data-[state=open]:bg-base-background/70',
      ].join(' ')}
    >
      <span
        aria-hidden
        className={[
          'relative grid size-7 shrink-0 place-items-center rounded-full bg-brand-background text-xs font-semibold',
          'text-brand-foreground',
        ].join(' ')}
      >
        {name.charAt(0).toUpperCase()}
        {hasUnseenUpdates && (
          <WhatsNewUnseenDot className="absolute -top-0.5 -right-0.5 ring-2 ring-base-background-muted" />
        )}
      </span>
      {!collapsed && (
        <>
          <span className="grow truncate">{name}</span>
          <Icons.ChevronUp aria-hidden className="mr-1 shrink-0 text-base-foreground-placeholder" />
        </>
      )}
    </DropdownMenu.Trigger>
  )
}
