import type { Guarantee } from '@/components/connections/guarantee-list'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'

/** Holds for every calendar, before and after connecting it. */
export const calendarGuarantees = (): Guarantee[] => [
  { id: 'notStored', icon: Icons.Lock, text: t('settings.calendar.guarantees.notStored') },
  { id: 'readOnly', icon: Icons.ShieldCheck, text: t('settings.calendar.guarantees.readOnly') },
]
