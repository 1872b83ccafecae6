import { expect, test } from 'vitest'
import { trackMeetings } from './meeting-tracking'
import type { DetectedMeeting, TrackedMeeting } from './records'

const ZOOM: DetectedMeeting = { key: 'zoom', app: 'Zoom', kind: 'known' }
const BROWSER: DetectedMeeting = { key: 'audio:browser', app: 'Arc', kind: 'unknown' }
const NOTHING: DetectedMeeting[] = []

/** What the shell is told over a row of looks, five seconds apart. */
function follow(polls: DetectedMeeting[][]) {
  let meetings: TrackedMeeting[] = []
  return polls.flatMap((detected, index) => {
    const change = trackMeetings(meetings, detected, index * 5_000)
    meetings = change.meetings
    const ended = change.endedCall ?? (change.hasLastEnded ? 'nothing to end a session for' : [])
    return [ended, change.started.map(({ app }) => `${app} started`)].flat()
  })
}

test.each<[string, DetectedMeeting[][], unknown[]]>([
  [
    'one look that misses a call is no end',
    [[ZOOM], NOTHING, [ZOOM], NOTHING, NOTHING],
    ['Zoom started', { meetingApp: 'zoom', callHeldSeconds: 10 }],
  ],
  [
    'an application that held the microphone for less than 20 seconds was in no call',
    [[BROWSER], [BROWSER], [BROWSER], [BROWSER], NOTHING, NOTHING],
    ['Arc started', 'nothing to end a session for'],
  ],
  [
    'after 20 seconds it was, and an unknown one keeps its name',
    [[BROWSER], [BROWSER], [BROWSER], [BROWSER], [BROWSER], NOTHING, NOTHING],
    ['Arc started', { meetingApp: 'other', meetingAppName: 'Arc', callHeldSeconds: 20 }],
  ],
  [
    'a call that ended while another went on is not told later',
    [[ZOOM], [ZOOM, BROWSER], [BROWSER], [BROWSER], NOTHING, NOTHING],
    ['Zoom started', 'Arc started', 'nothing to end a session for'],
  ],
  [
    'of two that end together, the first one counts',
    [[ZOOM], [ZOOM, BROWSER], [ZOOM, BROWSER], [BROWSER, ZOOM], [ZOOM, BROWSER], [ZOOM, BROWSER], [], []],
    ['Zoom started', 'Arc started', { meetingApp: 'zoom', callHeldSeconds: 25 }],
  ],
  [
    'a call that begins before the end of the last one is noticed is the next one',
    [[ZOOM], [BROWSER], [BROWSER], NOTHING, NOTHING],
    [
      'Zoom started',
      'Arc started',
      { meetingApp: 'zoom', callHeldSeconds: 0 },
      'nothing to end a session for',
    ],
  ],
])('%s', (_promise, polls, told) => {
  expect(follow(polls)).toEqual(told)
})
