import { z } from 'zod'
import type {
  DeviceSettings,
  DictateHotkey,
  DictateLanguage,
  PreSessionLeadMinutes,
  ThemePreference,
  ToggleableNotification,
} from '../shared/bridge-records'
import { isLanguageCode } from '../shared/languages'
import { buildDefaultDictateSettings, isDictateHotkey } from '../shared/dictate-defaults'
import {
  DEFAULT_NOTIFICATIONS,
  DEFAULT_PRE_SESSION_LEAD_MINUTES,
  isPreSessionLeadMinutes,
} from '../shared/notification-defaults'

/**
 * Makes whole settings of what the file holds: what is missing or damaged reads as its default, and what another
 * version has added stays. The members stand in the order of the file.
 */
export function deviceSettingsOf(platform: string): (stored: unknown) => DeviceSettings {
  const settings = orDefaults(
    z.looseObject({
      launchOnStartup: z.boolean().catch(true),
      notifications: orDefaults(
        z.object({
          preSession: notification('preSession'),
          meetingDetected: notification('meetingDetected'),
          sessionEndingSoon: notification('sessionEndingSoon'),
          sessionAutoClosed: notification('sessionAutoClosed'),
        }),
      ),
      preSessionLeadMinutes: z
        .custom<PreSessionLeadMinutes>(isPreSessionLeadMinutes)
        .catch(DEFAULT_PRE_SESSION_LEAD_MINUTES),
      theme: theme.catch('light'),
      dictate: dictate(platform),
      pendingUpdateVersion: z.string().nullable().catch(null),
    }),
  )
  return (stored) => settings.parse(stored)
}

const theme = z.enum(['light', 'dark', 'system'])

export const isThemePreference = (value: unknown): value is ThemePreference => theme.safeParse(value).success

export const isToggleableNotification = (type: string): type is ToggleableNotification =>
  Object.hasOwn(DEFAULT_NOTIFICATIONS, type)

function notification(type: ToggleableNotification) {
  const { enabled, sound } = DEFAULT_NOTIFICATIONS[type]
  return orDefaults(z.looseObject({ enabled: z.boolean().catch(enabled), sound: z.boolean().catch(sound) }))
}

/** A hotkey that this platform's keyboards lack reads as the platform's own. */
function dictate(platform: string) {
  const { enabled, hotkey, language } = buildDefaultDictateSettings(platform)
  return orDefaults(
    z.object({
      enabled: z.boolean().catch(enabled),
      hotkey: z.custom<DictateHotkey>((value) => isDictateHotkey(value, platform)).catch(hotkey),
      language: z.custom<DictateLanguage | null>(isLanguageCode).catch(language),
    }),
  )
}

/** Every member of such a record has its own default. */
const orDefaults = <Schema extends z.ZodObject>(schema: Schema) => schema.catch(() => schema.parse({}))
