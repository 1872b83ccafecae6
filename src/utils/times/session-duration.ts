/** The only lengths offered when a session is scheduled, in minutes. */
export const SESSION_DURATION_PRESETS = [15, 30, 45, 60] as const
export type SessionDurationPreset = (typeof SESSION_DURATION_PRESETS)[number]
export const DEFAULT_SESSION_DURATION: SessionDurationPreset = 30

export const toSessionDurationPreset = (minutes: number | null): SessionDurationPreset =>
  SESSION_DURATION_PRESETS.find((preset) => preset === minutes) ?? DEFAULT_SESSION_DURATION
