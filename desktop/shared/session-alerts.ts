/** What the clinician is told about the running session: two notices of its length limit, then three faults. */
export const SESSION_ALERT_TYPE = {
  sessionEndingSoon: 'sessionEndingSoon',
  sessionAutoClosed: 'sessionAutoClosed',
  sessionSaveError: 'sessionSaveError',
  sessionNoAudio: 'sessionNoAudio',
  sessionTranscriptionError: 'sessionTranscriptionError',
} as const
export type SessionAlertType = keyof typeof SESSION_ALERT_TYPE
