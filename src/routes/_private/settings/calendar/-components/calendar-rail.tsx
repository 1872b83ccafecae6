import { GuaranteeList } from '@/components/connections/guarantee-list'
import { calendarGuarantees } from '@/components/google-calendar/calendar-guarantees'
import { Icons } from '@/components/kit/foundations/icons'
import { SettingsAsidePanel } from '@/components/settings/settings-aside-panel'
import { t } from '@/i18n'

export const CalendarRail = () => (
  <SettingsAsidePanel title={t('settings.calendar.rail.title')}>
    <GuaranteeList
      items={[
        { id: 'read', icon: Icons.Eye, text: t('settings.calendar.rail.read') },
        ...calendarGuarantees(),
      ]}
    />
  </SettingsAsidePanel>
)
