import { Button } from '@/components/kit/actions/button'
import { CardButton } from '@/components/kit/actions/card-button'
import { Icons } from '@/components/kit/foundations/icons'
import { Badge } from '@/components/kit/status/badge'
import { EmptyState } from '@/components/kit/status/empty-state'
import { IconBox } from '@/components/kit/status/icon-box'
import { ListSkeleton } from '@/components/lists/list-skeleton'
import { t } from '@/i18n'
import { useSorvantaModesQuery, type SorvantaMode } from '@/services/note-templates'
import { modesErrorText } from './source-errors'

/** The modes that the user saved in the sibling product. */
export function SorvantaModePicker({ onPick }: { onPick: (mode: SorvantaMode) => void }) {
  const { data: modes, error, isFetching, refetch } = useSorvantaModesQuery()
  if (!modes && isFetching) {
    return <ListSkeleton label={t('noteTemplates.source.sorvantaTitle')} rowCount={3} />
  }
  if (!modes) {
    return (
      <EmptyState
        role="alert"
        icon={Icons.TriangleAlert}
        description={t(modesErrorText(error))}
        action={
          <Button variant="secondary" size="sm" onClick={() => void refetch()}>
            {t('noteTemplates.source.sorvanta.retry')}
          </Button>
        }
      />
    )
  }
  if (modes.length === 0) {
    return (
      <EmptyState
        icon={Icons.Shield}
        title={t('noteTemplates.source.sorvanta.emptyTitle')}
        description={t('noteTemplates.source.sorvanta.emptyDescription')}
      />
    )
  }
  return (
    <ul className="grid grid-cols-[minmax(0,1fr)] gap-2">
      {modes.map((mode) => (
        <li key={mode.id}>
          <ModeCard mode={mode} onPick={onPick} />
        </li>
      ))}
    </ul>
  )
}

const ModeCard = ({ mode, onPick }: { mode: SorvantaMode; onPick: (mode: SorvantaMode) => void }) => (
  <CardButton
    className="flex w-full items-center gap-3 rounded-xl border border-base-border p-3 hover:bg-base-background-hover"
    onClick={() => onPick(mode)}
  >
    <IconBox tone="brand" aria-hidden>
      <Icons.Sparkles />
    </IconBox>
    <span className="grid min-w-0 grow gap-0.5 text-sm">
      <span className="flex min-w-0 items-center gap-2">
        <span title={mode.name} className="truncate font-semibold">
          {mode.name}
        </span>
        {mode.isForTeam && (
          <Badge size="xs" fitIcon icon={<Icons.Users />}>
            {t('noteTemplates.source.sorvanta.teamBadge')}
          </Badge>
        )}
      </span>
      {mode.hasFiles && (
        <span className="text-xs text-warning-foreground-subtle">
          {t('noteTemplates.source.sorvanta.filesWarning')}
        </span>
      )}
    </span>
    <Icons.ChevronRight aria-hidden className="size-4 shrink-0 text-base-foreground-placeholder" />
  </CardButton>
)
