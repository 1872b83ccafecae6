import { readFileSync } from 'node:fs'
import type {
  DeviceSettings,
  DictateSettings,
  NotificationPreference,
  PreSessionLeadMinutes,
  ThemePreference,
  ToggleableNotification,
} from '../shared/bridge-records'
import { deviceSettingsOf, isToggleableNotification } from './device-settings'
import { replaceFile } from './replace-file'

export type SettingsFile = ReturnType<typeof createSettingsFile>

/**
 * What belongs to this computer rather than to the account. The file is the only copy, so that every reader sees the
 * newest choice; a write that fails loses that one choice and disturbs nobody.
 */
export function createSettingsFile(getPath: () => string, platform: string) {
  const toSettings = deviceSettingsOf(platform)
  const getSettings = () => toSettings(readJson(getPath()))

  const save = (change: Partial<DeviceSettings>) => {
    const settings = { ...getSettings(), ...change }
    try {
      replaceFile(getPath(), JSON.stringify(settings, null, 2))
    } catch {
      // The file keeps its former content.
    }
  }

  return {
    getSettings,
    setLaunchOnStartup: (launchOnStartup: boolean) => save({ launchOnStartup }),
    setThemePreference: (theme: ThemePreference) => save({ theme }),
    setPreSessionLeadMinutes: (preSessionLeadMinutes: PreSessionLeadMinutes) =>
      save({ preSessionLeadMinutes }),
    setPendingUpdateVersion: (pendingUpdateVersion: string | null) => save({ pendingUpdateVersion }),

    setNotificationPref: (
      type: ToggleableNotification,
      field: keyof NotificationPreference,
      value: boolean,
    ) => {
      if (!isToggleableNotification(type))
        throw new Error(`No notification can be set by the name "${String(type)}"`)
      const { notifications } = getSettings()
      save({ notifications: { ...notifications, [type]: { ...notifications[type], [field]: value } } })
    },

    /** Answers the settings as they stand afterwards: what is not allowed has become its default. */
    updateDictateSettings: (patch: Partial<DictateSettings>): DictateSettings => {
      const { dictate } = toSettings({ dictate: { ...getSettings().dictate, ...patch } })
      save({ dictate })
      return dictate
    },
  }
}

/** Nothing when there is no file, or none that can be read. */
function readJson(path: string): unknown {
  try {
    return JSON.parse(readFileSync(path, 'utf8'))
  } catch {
    return undefined
  }
}
