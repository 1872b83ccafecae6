import type { DeviceSettings, NotificationPreference, PreSessionLeadMinutes } from './bridge-records'

const ON: NotificationPreference = { enabled: true, sound: true }

/** The notices that a clinician can switch off. Every other one always shows, with its sound. */
export const DEFAULT_NOTIFICATIONS: Readonly<DeviceSettings['notifications']> = {
  preSession: ON,
  meetingDetected: ON,
  sessionEndingSoon: ON,
  sessionAutoClosed: ON,
}

export const PRE_SESSION_LEAD_MINUTES_OPTIONS = [1, 5, 10] as const
export const DEFAULT_PRE_SESSION_LEAD_MINUTES: PreSessionLeadMinutes = 1

export const isPreSessionLeadMinutes = (value: unknown): value is PreSessionLeadMinutes =>
  PRE_SESSION_LEAD_MINUTES_OPTIONS.some((minutes) => minutes === value)

export const toPreSessionLeadMs = (minutes: number) => minutes * 60_000
