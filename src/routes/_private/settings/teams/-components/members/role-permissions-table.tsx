import { Icons } from '@/components/kit/foundations/icons'
import { Table } from '@/components/kit/data/table'
import { t } from '@/i18n'
import { roleHasPermission, TEAM_PERMISSION_ROWS, TEAM_ROLE_OPTIONS } from '@/services/teams'

export const RolePermissionsTable = () => (
  <Table.Root size="sm">
    <Table.Header>
      <Table.Row>
        <Table.Head>{t('teams.settings.rolePermissions.permission')}</Table.Head>
        {TEAM_ROLE_OPTIONS.map(({ value, labelKey }) => (
          <Table.Head key={value}>{t(labelKey)}</Table.Head>
        ))}
      </Table.Row>
    </Table.Header>
    <Table.Body>
      {TEAM_PERMISSION_ROWS.map(({ key, labelKey }) => (
        <Table.Row key={key}>
          <Table.RowHead className="min-w-48 whitespace-normal">{t(labelKey)}</Table.RowHead>
          {TEAM_ROLE_OPTIONS.map(({ value }) => (
            <Table.Cell key={value}>
              <PermissionMark isIncluded={roleHasPermission(value, key)} />
            </Table.Cell>
          ))}
        </Table.Row>
      ))}
    </Table.Body>
  </Table.Root>
)

const PermissionMark = ({ isIncluded }: { isIncluded: boolean }) => (
  <>
    {isIncluded ? (
      <Icons.Check aria-hidden className="size-4 text-success-foreground-subtle" />
    ) : (
      <Icons.Minus aria-hidden className="size-4 text-base-foreground-placeholder" />
    )}
    <span className="sr-only">
      {t(`teams.settings.rolePermissions.${isIncluded ? 'included' : 'notIncluded'}`)}
    </span>
  </>
)
