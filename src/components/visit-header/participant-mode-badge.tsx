import { Badge } from '@/components/kit/status/badge'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { isDictationVisit, type Visit } from '@/services/visits'

/** A dictation has no participants. */
export function ParticipantModeBadge({ visit }: { visit: Pick<Visit, 'visitType' | 'participantMode'> }) {
  if (isDictationVisit(visit)) return null
  return (
    <Badge appearance="outline" color="default" size="sm" fitIcon icon={<Icons.Users />}>
      <span className="sr-only">{t('newVisit.participantMode.title')}: </span>
      {t(`newVisit.participantMode.${visit.participantMode}`)}
    </Badge>
  )
}
