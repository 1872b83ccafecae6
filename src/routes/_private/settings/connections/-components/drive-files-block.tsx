import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Eyebrow } from '@/components/kit/status/eyebrow'
import { Skeleton } from '@/components/kit/status/skeleton'
import { SettingsErrorCard } from '@/components/settings/settings-error-card'
import { t } from '@/i18n'
import { useDriveFiles } from '@/services/connectors'

/** The files that the user has picked for the assistant. */
export const DriveFilesBlock = ({ onAdd }: { onAdd: () => void }) => (
  <section className="grid gap-3">
    <div className="flex items-center justify-between gap-3">
      <Eyebrow>{t('settings.connections.detail.filesLabel')}</Eyebrow>
      <Button variant="secondary" size="sm" PrefixIcon={<Icons.Plus />} onClick={onAdd}>
        {t('settings.connections.detail.addFiles')}
      </Button>
    </div>
    <DriveFileList />
  </section>
)

function DriveFileList() {
  const { data, isPending, isFetching, refetch } = useDriveFiles()
  if (isPending) return <Skeleton className="h-24 w-full" />
  if (!data) {
    return (
      <SettingsErrorCard
        description={t('settings.connections.detail.filesUnavailable')}
        retryLabel={t('settings.connections.detail.filesRetry')}
        isRetrying={isFetching}
        onRetry={() => void refetch()}
      />
    )
  }
  if (data.files.length === 0) {
    return <p className="text-sm text-base-foreground-muted">{t('settings.connections.detail.noFiles')}</p>
  }
  return (
    <ul className="divide-y divide-base-border rounded-lg border border-base-border text-sm">
      {data.files.map(({ id, name }) => (
        <li key={id} className="flex items-center gap-2.5 px-4 py-3">
          <Icons.FileText aria-hidden className="size-4 shrink-0 text-base-foreground-muted" />
          <span className="min-w-0 truncate" title={name}>
            {name}
          </span>
        </li>
      ))}
    </ul>
  )
}
