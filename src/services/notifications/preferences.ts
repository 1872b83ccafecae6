import { z } from 'zod'
import { createKeptStore } from '@/utils/storage/kept-store'
import type { NotificationPreference, PreSessionLeadMinutes } from '@desktop/bridge-records'
import {
  DEFAULT_NOTIFICATIONS,
  DEFAULT_PRE_SESSION_LEAD_MINUTES,
  PRE_SESSION_LEAD_MINUTES_OPTIONS,
} from '@desktop/notification-defaults'

/** What the clinician wants to hear of in this browser. Faults are always shown. */

const { preSession, sessionEndingSoon, sessionAutoClosed } = DEFAULT_NOTIFICATIONS
const preferenceSchema = z.object({ enabled: z.boolean(), sound: z.boolean() })

/** What is missing or damaged counts as never chosen. */
const storedSchema = z.object({
  preferences: z
    .object({
      preSession: preferenceSchema.catch(preSession),
      sessionEndingSoon: preferenceSchema.catch(sessionEndingSoon),
      sessionAutoClosed: preferenceSchema.catch(sessionAutoClosed),
    })
    .catch({ preSession, sessionEndingSoon, sessionAutoClosed }),
  preSessionLeadMinutes: z.literal(PRE_SESSION_LEAD_MINUTES_OPTIONS).catch(DEFAULT_PRE_SESSION_LEAD_MINUTES),
})

type NotificationPreferences = z.infer<typeof storedSchema>
export type NotificationPreferenceType = keyof NotificationPreferences['preferences']

export const useNotificationPreferencesStore = createKeptStore(() => storedSchema.parse({}), {
  name: 'notification-storage',
  kept: storedSchema.shape,
})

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
