/** A process that holds a microphone right now. */
export interface InputHolder {
  /** On Windows the package family of an application from the store. */
  bundleId: string | null
  name: string | null
  path: string | null
}

export interface DetectedMeeting {
  /** One for each source and application. */
  key: string
  /** As people know the application. */
  app: string
  /** Unknown is an application that merely holds the microphone. */
  kind: 'known' | 'unknown'
}

export interface TrackedMeeting extends DetectedMeeting {
  firstSeenAt: number
  lastSeenAt: number
  missedPolls: number
}
