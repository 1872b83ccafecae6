import { Icons, type Icon } from '@/components/kit/foundations/icons'
import type { TextKey } from '@/i18n'
import { VISIT_TYPE, type VisitType } from '@/services/visits/records'

export const VISIT_TYPE_LOOK: Record<VisitType, { icon: Icon; label: TextKey }> = {
  [VISIT_TYPE.InPerson]: { icon: Icons.Stethoscope, label: 'home.visitType.in_person' },
  [VISIT_TYPE.Telehealth]: { icon: Icons.Video, label: 'home.visitType.telehealth' },
  [VISIT_TYPE.Dictation]: { icon: Icons.AudioLines, label: 'home.visitType.dictation' },
}
