import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Badge } from '@/components/kit/status/badge'
import { getVisitTitle } from '@/components/visit-header/visit-title'
import { useNow } from '@/hooks/use-now'
import { t } from '@/i18n'
import { daysLeft } from '@/i18n/dates'
import { useRestoreVisit, type Visit } from '@/services/visits'
import { VisitPatientName } from './visit-patient-name'

const TRASH_DANGER_DAYS = 5
const TRASH_WARNING_DAYS = 15

function urgencyOf(days: number) {
  if (days <= TRASH_DANGER_DAYS) return { color: 'danger' } as const
  if (days <= TRASH_WARNING_DAYS) return { color: 'warning' } as const
  return { appearance: 'outline', color: 'default' } as const
}

/** How long a visit in the trash can still be restored. */
export function TrashDaysRemainingBadge({ trashedAt }: { trashedAt: string }) {
  const count = daysLeft(trashedAt, useNow())
  return (
    <Badge size="xs" {...urgencyOf(count)}>
      {t('trash.daysRemaining', { count })}
    </Badge>
  )
}

export const TrashedPatientName = ({ visit }: { visit: Visit }) => (
  <VisitPatientName
    visit={visit}
    fallback={<span className="text-sm text-base-foreground-muted">{t('trash.noPatient')}</span>}
  />
)

export function RestoreVisitButton({ visit }: { visit: Visit }) {
  const { mutate: restoreVisit, isPending } = useRestoreVisit()
  return (
    <Button
      variant="secondary"
      size="sm"
      PrefixIcon={<Icons.RotateCcw />}
      isLoading={isPending}
      aria-label={t('trash.restoreSession', { sessionTitle: getVisitTitle(visit) })}
      onClick={() => restoreVisit(visit.id)}
    >
      {t('trash.restore')}
    </Button>
  )
}
