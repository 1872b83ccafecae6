import type { BrowserWindow } from 'electron'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { standIn } from '@/config/testing/stand-in'
import { MeetingDetector } from './meeting-detector'
import { runProbe } from './probe'
import type { DetectedMeeting } from './records'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const ZOOM: DetectedMeeting = { key: 'zoom', app: 'Zoom', kind: 'known' }

test('a computer that is too busy to say who is in a call has ended none', async () => {
  const tooBusy = () => Promise.reject(new Error('killed'))
  const looks = [() => Promise.resolve([ZOOM]), tooBusy, tooBusy, tooBusy, () => Promise.resolve([ZOOM])]
  const told: string[] = []
  const detector = new MeetingDetector({
    readMeetings: () => looks.shift()?.() ?? Promise.resolve([]),
    getMainWindow: () => null,
    onMeetingDetected: ({ app }) => told.push(`${app} started`),
    onMeetingEnded: () => told.push('ended'),
  })
  detector.start()
  await vi.advanceTimersByTimeAsync(20_000)
  expect([looks.length, told.splice(0)]).toEqual([0, ['Zoom started']])
  detector.announceMeetings()
  await vi.advanceTimersByTimeAsync(10_000)
  detector.announceMeetings()
  expect(told).toEqual(['Zoom started', 'ended'])
  detector.stop()
})

test('the page hears of the next call after the last one, and of its end however short it was, once it asked', async () => {
  const recorder: DetectedMeeting = { key: 'audio:recorder', app: 'Recorder', kind: 'unknown' }
  const looks = [[ZOOM], [recorder], [recorder], [], []]
  const told: string[] = []
  const detector = new MeetingDetector({
    readMeetings: () => Promise.resolve(looks.shift() ?? []),
    getMainWindow: () =>
      standIn<BrowserWindow>({
        isDestroyed: () => false,
        webContents: { send: (channel: string) => void told.push(channel) },
      }),
  })
  detector.start()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(told.splice(0)).toEqual([
    'main:call-started',
    'main:call-started',
    'main:call-ended',
    'main:call-started',
  ])
  detector.announceMeetings()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(told).toEqual(['main:call-ended'])
  detector.stop()
})

test('a program that takes too long has said nothing, one that fails has said no', async () => {
  vi.useRealTimers()
  await expect(runProbe(process.execPath, ['-e', 'setInterval(() => {}, 1_000)'])).rejects.toThrow()
  expect(await runProbe('no-such-program')).toBeNull()
})
