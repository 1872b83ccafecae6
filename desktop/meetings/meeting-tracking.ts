import type { EndedCall } from '../shared/bridge-records'
import { toMeetingApp } from '../shared/meeting-app'
import type { DetectedMeeting, TrackedMeeting } from './records'

/** One look that misses a meeting is normal in a running call. */
const MISSED_POLLS_AT_END = 2
/** An application that merely held the microphone for less than this was in no call. */
const SHORTEST_CALL_MS = 20_000

/** Whether the end of this meeting may end the session that was recorded for it. */
export const canEndSession = ({ kind, firstSeenAt, lastSeenAt }: TrackedMeeting) =>
  kind === 'known' || lastSeenAt - firstSeenAt >= SHORTEST_CALL_MS

interface MeetingChange {
  /** In the order in which they began. */
  meetings: TrackedMeeting[]
  started: DetectedMeeting[]
  hasLastEnded: boolean
  /** The call that is over, once no meeting is left from its time: those that go on are other calls. */
  endedCall: EndedCall | null
}

/** What one look at the computer changes. */
export function trackMeetings(
  before: TrackedMeeting[],
  detected: DetectedMeeting[],
  now: number,
): MeetingChange {
  const presentKeys = new Set(detected.map(({ key }) => key))
  const knownKeys = new Set(before.map(({ key }) => key))
  const started = detected.filter(({ key }) => !knownKeys.has(key))
  const known = before.map((meeting) =>
    presentKeys.has(meeting.key)
      ? { ...meeting, lastSeenAt: now, missedPolls: 0 }
      : { ...meeting, missedPolls: meeting.missedPolls + 1 },
  )
  const meetings = [
    ...known.filter(({ missedPolls }) => missedPolls < MISSED_POLLS_AT_END),
    ...started.map((meeting) => ({ ...meeting, firstSeenAt: now, lastSeenAt: now, missedPolls: 0 })),
  ]
  const hasLastEnded = known.length > 0 && meetings.length === 0
  const call = known.find(
    (meeting) =>
      meeting.missedPolls >= MISSED_POLLS_AT_END &&
      canEndSession(meeting) &&
      meetings.every(({ firstSeenAt }) => firstSeenAt > meeting.lastSeenAt),
  )
  return { meetings, started, hasLastEnded, endedCall: call ? toEndedCall(call) : null }
}

const toEndedCall = ({ app, firstSeenAt, lastSeenAt }: TrackedMeeting): EndedCall => ({
  ...toMeetingApp(app),
  callHeldSeconds: Math.round((lastSeenAt - firstSeenAt) / 1_000),
})
