import { Button } from '@/components/kit/actions/button'
import { Icons, type Icon } from '@/components/kit/foundations/icons'
import { Dialog } from '@/components/kit/overlays/dialog'
import { t } from '@/i18n'
import {
  TEAM_PERMISSION_ROWS,
  teamRoleLabelKey,
  teamRolePermissionChanges,
  teamRoleWithArticleKey,
} from '@/services/teams'
import type { TeamRole } from '@/services/users'

type RoleChangeDialogProps = {
  currentRole: TeamRole
  nextRole: TeamRole
  name: string
  isPending: boolean
  onCancel: () => void
  onConfirm: () => void
}

/** Says what a member gains and loses before their role changes. */
export function RoleChangeDialog({ currentRole, nextRole, name, isPending, ...on }: RoleChangeDialogProps) {
  const { gained, lost } = teamRolePermissionChanges(currentRole, nextRole)
  return (
    <Dialog.Root open onOpenChange={(isOpen) => !isOpen && on.onCancel()}>
      {/* The Enter that chose the role would press the first button, were it focused. */}
      <Dialog.Content isDismissible={!isPending} initialFocus="content">
        <Dialog.Header>
          <Dialog.Title>
            {t('teams.settings.roleChange.title', { name, role: t(teamRoleWithArticleKey(nextRole)) })}
          </Dialog.Title>
          <Dialog.Description>{t('teams.settings.roleChange.body', { name })}</Dialog.Description>
        </Dialog.Header>
        <PermissionChangeList
          label={t('teams.settings.roleChange.gains')}
          icon={Icons.Check}
          iconClassName="text-success-foreground-subtle"
          permissions={gained}
        />
        <PermissionChangeList
          label={t('teams.settings.roleChange.loses')}
          icon={Icons.Minus}
          iconClassName="text-danger-foreground-subtle"
          permissions={lost}
        />
        <Dialog.Footer>
          <Button variant="secondary" disabled={isPending} onClick={on.onCancel}>
            {t('teams.settings.roleChange.keep', { role: t(teamRoleLabelKey(currentRole)) })}
          </Button>
          <Button isLoading={isPending} onClick={on.onConfirm}>
            {t('teams.settings.roleChange.confirm', { role: t(teamRoleLabelKey(nextRole)) })}
          </Button>
        </Dialog.Footer>
      </Dialog.Content>
    </Dialog.Root>
  )
}

type PermissionChangeListProps = {
  label: string
  icon: Icon
  iconClassName: string
  permissions: typeof TEAM_PERMISSION_ROWS
}

const PermissionChangeList = ({
  label,
  icon: ChangeIcon,
  iconClassName,
  permissions,
}: PermissionChangeListProps) =>
  permissions.length > 0 && (
    <div className="grid gap-2 text-sm">
      <h3 className="font-semibold">{label}</h3>
      <ul className="grid gap-1.5">
        {permissions.map(({ key, labelKey }) => (
          <li key={key} className="flex items-start gap-2">
            <ChangeIcon aria-hidden className={`mt-0.5 size-4 shrink-0 ${iconClassName}`} />
            {t(labelKey)}
          </li>
        ))}
      </ul>
    </div>
  )
