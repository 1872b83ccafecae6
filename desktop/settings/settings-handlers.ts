import type { MessageHandlers, RequestHandlers } from '../bridge/handlers'
import type { ThemePreference } from '../shared/bridge-records'
import { isPreSessionLeadMinutes } from '../shared/notification-defaults'
import { isThemePreference } from './device-settings'
import type { SettingsFile } from './settings-file'

interface SettingsOptions {
  settings: SettingsFile
  reminderScheduler: { resync: () => void }
  /** All windows follow it at once. */
  applyTheme: (theme: ThemePreference) => void
}

export const settingsRequests = ({ settings, reminderScheduler }: Omit<SettingsOptions, 'applyTheme'>) =>
  ({
    'settings:get': settings.getSettings,
    'settings:set-launch-on-startup': (_sender, isOn) => settings.setLaunchOnStartup(isOn),
    'notifications:set-pref': (_sender, type, field, value) =>
      settings.setNotificationPref(type, field, value),
    'notifications:set-pre-session-lead': (_sender, minutes) => {
      if (!isPreSessionLeadMinutes(minutes)) return
      settings.setPreSessionLeadMinutes(minutes)
      reminderScheduler.resync()
    },
  }) satisfies Partial<RequestHandlers>

export const settingsMessages = ({ settings, applyTheme }: Omit<SettingsOptions, 'reminderScheduler'>) =>
  ({
    'theme:set': (_sender, theme) => {
      if (!isThemePreference(theme)) return
      settings.setThemePreference(theme)
      applyTheme(theme)
    },
  }) satisfies Partial<MessageHandlers>
