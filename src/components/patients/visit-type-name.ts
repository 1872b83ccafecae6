import type { TextKey } from '@/i18n'
import { VISIT_TYPE, type VisitType } from '@/services/visits/records'

export const VISIT_TYPE_NAME: Record<VisitType, TextKey> = {
  [VISIT_TYPE.InPerson]: 'patients.visitType.inPerson',
  [VISIT_TYPE.Telehealth]: 'patients.visitType.telehealth',
  [VISIT_TYPE.Dictation]: 'patients.visitType.dictation',
}
