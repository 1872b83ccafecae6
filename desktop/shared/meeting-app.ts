import type { DetectedMeetingApp, MeetingApp } from './bridge-records'

/** In this order: the name of Edge's helper process holds Chrome's, too. */
const MEETING_APP_PATTERNS: [Exclude<MeetingApp, 'other'>, RegExp][] = [
  ['zoom', /zoom/i],
  ['teams', /teams/i],
  ['edge', /\bedge\b|msedge|edgemac/i],
  ['chrome', /chrome/i],
  ['firefox', /firefox/i],
  ['brave', /brave/i],
  ['safari', /safari/i],
]

/** Which application a display name stands for. An unknown one keeps its name. */
export function toMeetingApp(displayName: string): DetectedMeetingApp {
  const known = MEETING_APP_PATTERNS.find(([, pattern]) => pattern.test(displayName))
  return known ? { meetingApp: known[0] } : { meetingApp: 'other', meetingAppName: displayName }
}
