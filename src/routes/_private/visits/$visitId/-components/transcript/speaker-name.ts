import { t } from '@/i18n'
import { SPEAKER_ROLE, speakerNumber, type VisitDetail } from '@/services/visits/records'

/** Undefined for a voice that nothing is known of. */
export function speakerName(
  { speakers, recordedBy }: Pick<VisitDetail, 'speakers' | 'recordedBy'>,
  speaker: string,
): string | undefined {
  const profileOf = (label: string | null | undefined) => speakers?.find((each) => each.speaker === label)
  const own = profileOf(speaker)
  // Speech recognition may have heard one person as two.
  const person = profileOf(own?.sameAs) ?? own
  const name =
    person?.name ?? own?.name ?? (person?.role === SPEAKER_ROLE.Lead ? recordedBy?.name : undefined)
  if (name) return name
  const number = speakerNumber(speaker)
  return number === null ? undefined : t('visits.fullTranscript.speakerLabel', { number })
}
