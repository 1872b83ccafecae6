import { z } from 'zod'
import { create } from 'zustand'
import { persist } from 'zustand/middleware'
import type { NotificationPreference, PreSessionLeadMinutes } from '@desktop/bridge-records'

/** What the clinician wants to hear of in this browser. Faults are always shown. */

export const PRE_SESSION_LEAD_MINUTES_OPTIONS = [1, 5, 10] as const
const DEFAULT_PRE_SESSION_LEAD_MINUTES: PreSessionLeadMinutes = 1

const ON: NotificationPreference = { enabled: true, sound: true }
const preferenceSchema = z.object({ enabled: z.boolean(), sound: z.boolean() }).catch(ON)

/** What is missing or damaged counts as never chosen. */
const storedSchema = z.object({
  preferences: z
    .object({
      preSession: preferenceSchema,
      sessionEndingSoon: preferenceSchema,
      sessionAutoClosed: preferenceSchema,
    })
    .catch({ preSession: ON, sessionEndingSoon: ON, sessionAutoClosed: ON }),
  preSessionLeadMinutes: z.literal(PRE_SESSION_LEAD_MINUTES_OPTIONS).catch(DEFAULT_PRE_SESSION_LEAD_MINUTES),
})

type NotificationPreferences = z.infer<typeof storedSchema>
export type NotificationPreferenceType = keyof NotificationPreferences['preferences']

export const useNotificationPreferencesStore = create<NotificationPreferences>()(
  persist(() => storedSchema.parse({}), {
    name: 'notification-storage',
    merge: (stored) => storedSchema.parse(stored ?? {}),
  }),
)

export const useNotificationPreferences = () => useNotificationPreferencesStore((store) => store.preferences)

export const getNotificationPreference = (type: NotificationPreferenceType) =>
  useNotificationPreferencesStore.getState().preferences[type]

export const hasNotificationPreference = (type: string): type is NotificationPreferenceType =>
  type in useNotificationPreferencesStore.getState().preferences

export const setNotificationPreference = (
  type: NotificationPreferenceType,
  field: keyof NotificationPreference,
  value: boolean,
) =>
  useNotificationPreferencesStore.setState(({ preferences }) => ({
    preferences: { ...preferences, [type]: { ...preferences[type], [field]: value } },
  }))

export const usePreSessionLeadMinutes = () =>
  useNotificationPreferencesStore((store) => store.preSessionLeadMinutes)

export const savePreSessionLeadMinutes = (preSessionLeadMinutes: PreSessionLeadMinutes) =>
  useNotificationPreferencesStore.setState({ preSessionLeadMinutes })

export const getPreSessionLeadMinutes = () => useNotificationPreferencesStore.getState().preSessionLeadMinutes
