import { expect, test } from 'vitest'
import type { InAppNotification } from '@/services/notifications'
import { levelShape } from './favicon-drawing'
import { pickTabAnnouncement } from './tab-announcement'
import type { TabSignal } from './tab-signals'

const event = {
  externalCalendarId: 'primary',
  externalEventId: 'e1',
  name: null,
  startDate: '2031-05-04T09:30:00.000Z',
  duration: 30,
  meetUrl: null,
  attendeeCount: 1,
}
const alert = (type: 'sessionNoAudio' | 'sessionEndingSoon') =>
  ({ kind: 'session', notificationType: type, title: '', body: '' }) as const
const reminder: InAppNotification = { kind: 'pre-session', source: 'calendar', ...event }

const cases: [string | undefined, TabSignal[], InAppNotification[]][] = [
  ['Recording stopped / microphoneOff', ['networkInterruption', 'microphoneInterruption'], []],
  ['No internet connection / destructive', ['recordingStopped', 'networkInterruption'], []],
  ['Recording stopped / destructive', [], [reminder, alert('sessionNoAudio')]],
  ['Recording stopped / destructive', [], [{ kind: 'start-failed', event }]],
  ['Patient audio stopped / destructive', ['notRecording', 'patientAudioStopped'], [reminder]],
  ['Starts soon / brand', [], [alert('sessionEndingSoon'), reminder]],
  [undefined, [], [{ kind: 'start-failed', event, declined: true }]],
]
test.each(cases)('the tab says "%s" for %j', (said, signals, notifications) => {
  const announcement = pickTabAnnouncement(notifications, new Set(signals))
  expect(announcement && `${announcement.label} / ${announcement.badge}`).toBe(said ?? null)
})

test('resting bars are small, loud ones fill the tab, and only the latest four show', () => {
  const heights = (levels: number[]) => levelShape(levels).bars.map(({ height }) => height)
  expect(heights([0, 0, 0, 0])).toEqual([14, 14, 14, 14])
  expect(heights([1, 0, 0.25, 1, 7])).toEqual([14, 29, 44, 44])
})
