import type { DetectedMeeting, InputHolder } from './records'

/** One meeting for each application that holds the microphone, however many of its processes do. */
export function toUnknownMeetings(
  holders: InputHolder[],
  /** Null for an application that is in no call. */
  identify: (holder: InputHolder) => { identity: string; app: string } | null,
): DetectedMeeting[] {
  const meetings = new Map<string, DetectedMeeting>()
  for (const holder of holders) {
    const application = identify(holder)
    if (!application) continue
    const key = `audio:${application.identity}`
    if (!meetings.has(key)) meetings.set(key, { key, app: application.app, kind: 'unknown' })
  }
  return [...meetings.values()]
}
