/** What the clinician is told about the running session: two notices of its length limit, then the faults. */
export const SESSION_ALERT_TYPE = {
  sessionEndingSoon: 'sessionEndingSoon',
  sessionAutoClosed: 'sessionAutoClosed',
  sessionSaveError: 'sessionSaveError',
  sessionNoAudio: 'sessionNoAudio',
  sessionNoWords: 'sessionNoWords',
  sessionPatientNotHeard: 'sessionPatientNotHeard',
  sessionTranscriptionError: 'sessionTranscriptionError',
} as const
export type SessionAlertType = keyof typeof SESSION_ALERT_TYPE
