import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { LIVE_TRANSCRIPTION_STATUS, type EngineEvents } from '@/services/transcription/records'
import { restoreFavicon, setStatusFavicon } from './favicon'
import { clearTabSignals, raiseTabSignal, useTabSignalStore } from './tab-signals'
import { followRecording } from './use-recording-favicon'

const OWN =
  'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="32" height="32"><circle r="9"/></svg>'

const link = Object.assign(document.createElement('link'), { rel: 'icon', type: 'image/svg+xml', href: OWN })

beforeEach(() => document.head.prepend(link))
afterEach(() => {
  restoreFavicon()
  vi.restoreAllMocks()
})

test('a badge that is ready late does not replace a newer one, and the own picture comes back', async () => {
  const own = link.href
  await setStatusFavicon('brand')
  const brand = link.href
  expect(brand).toMatch(/^data:image\/png/)

  const late = setStatusFavicon('destructive')
  await setStatusFavicon('brand')
  await late
  expect(link.href).toBe(brand)

  restoreFavicon()
  expect([link.href, link.type]).toEqual([own, 'image/svg+xml'])
})

test('the picture follows the recording: voice, pause, end', () => {
  const own = link.href
  const listeners: { [Name in keyof EngineEvents]?: (detail: EngineEvents[Name]) => void } = {}
  const stop = followRecording({
    getStatus: () => LIVE_TRANSCRIPTION_STATUS.RUNNING,
    on: (name, listener) => {
      Object.assign(listeners, { [name]: listener })
      return () => Object.assign(listeners, { [name]: undefined })
    },
  })
  const resting = link.href
  listeners.inputLevel?.(0.5)
  const speaking = link.href
  listeners.statusChange?.(LIVE_TRANSCRIPTION_STATUS.PAUSED)
  const paused = link.href
  listeners.statusChange?.(LIVE_TRANSCRIPTION_STATUS.AUTO_RECONNECTING)
  expect(link.href).toBe(paused)
  expect(new Set([own, resting, speaking, paused]).size).toBe(4)

  stop()
  expect(link.href).toBe(own)
})

test('a signal counts only when it is raised behind the back of the clinician', () => {
  const signals = () => [...useTabSignalStore.getState().signals]
  raiseTabSignal('recordingStopped')
  expect(signals()).toEqual([])
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden')
  raiseTabSignal('notRecording')
  expect(signals()).toEqual(['notRecording'])
  clearTabSignals()
  expect(signals()).toEqual([])
})
