import { SettingsChoice } from '@/components/settings/settings-choice'
import { SettingsSection } from '@/components/settings/settings-section'
import { t } from '@/i18n'
import { PRE_SESSION_LEAD_MINUTES_OPTIONS } from '@desktop/notification-defaults'
import { useEntitlements } from '@/services/users'
import { formatSessionLimit } from '@/services/visits'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import type { ToggleableNotification } from '@desktop/bridge-records'
import { useSettingsPageHeader } from '../-components/settings-page-header'
import { NotificationSettingRow } from './-components/notification-setting-row'
import { useNotificationSettings } from './-components/use-notification-settings'

const ENDING_SOON_LEAD_SECONDS = 15 * 60

export function NotificationSettingsPage() {
  const { notifications, preSessionLeadMinutes, updatePref, updatePreSessionLeadMinutes } =
    useNotificationSettings()
  const { data: entitlements } = useEntitlements()
  useSettingsPageHeader({
    title: t('settings.notifications.title'),
    description: t('settings.notifications.subtitle'),
    hasBack: true,
  })

  const rowOf = (type: ToggleableNotification) => ({
    title: t(`settings.notifications.items.${type}.title`),
    ...notifications[type],
    onEnabledChange: (isEnabled: boolean) => updatePref(type, 'enabled', isEnabled),
    onSoundChange: (hasSound: boolean) => updatePref(type, 'sound', hasSound),
  })
  const limit = entitlements?.maxSessionSeconds && formatSessionLimit(entitlements.maxSessionSeconds)
  const limited = limit ? 'description' : 'descriptionWithoutLimit'
  const texts = { lead: formatSessionLimit(ENDING_SOON_LEAD_SECONDS), limit: limit || undefined }

  return (
    <div className="grid grid-cols-1 gap-6">
      <SettingsSection label={t('settings.notifications.preSessionGroup')}>
        <NotificationSettingRow
          {...rowOf('preSession')}
          description={t(
            `settings.notifications.items.preSession.${IS_DESKTOP_APP ? 'description' : 'descriptionWeb'}`,
            { minutes: preSessionLeadMinutes },
          )}
          leadingControl={
            <SettingsChoice
              label={t('settings.notifications.items.preSession.leadAriaLabel')}
              value={String(preSessionLeadMinutes)}
              options={PRE_SESSION_LEAD_MINUTES_OPTIONS.map((minutes) => ({
                value: String(minutes),
                text: t('settings.notifications.items.preSession.leadOption', { minutes }),
              }))}
              isDisabled={!notifications.preSession.enabled}
              onChange={(chosen) => {
                const minutes = PRE_SESSION_LEAD_MINUTES_OPTIONS.find((known) => String(known) === chosen)
                if (minutes) updatePreSessionLeadMinutes(minutes)
              }}
            />
          }
        />
        {IS_DESKTOP_APP && (
          <NotificationSettingRow
            {...rowOf('meetingDetected')}
            description={t('settings.notifications.items.meetingDetected.description')}
          />
        )}
      </SettingsSection>
      <SettingsSection label={t('settings.notifications.duringSessionGroup')}>
        <NotificationSettingRow
          {...rowOf('sessionEndingSoon')}
          description={t(`settings.notifications.items.sessionEndingSoon.${limited}`, texts)}
        />
        <NotificationSettingRow
          {...rowOf('sessionAutoClosed')}
          description={t(`settings.notifications.items.sessionAutoClosed.${limited}`, texts)}
        />
      </SettingsSection>
    </div>
  )
}
