import { expect, test } from 'vitest'
import { visitDetail } from '../live-visit/visit-fixture'
import { toWidgetState } from './widget-state'

const visit = { ...visitDetail({ status: 'in_progress' }), prepNotes: 'Ask about sleep' }
const NOT_OPEN = { visitId: null, visitStatus: 'pending', transcriptionStatus: 'idle' } as const
const HERE = { visitId: 12, wasSavedHere: true, isRecordedElsewhere: false } as const
const AWAY = { ...NOT_OPEN, wasSavedHere: false, isRecordedElsewhere: true } as const

test.each([
  [
    'a visit recorded here',
    { ...HERE, visitStatus: 'in_progress', transcriptionStatus: 'running' },
    'active',
  ],
  [
    'a visit that waits for its connection with the microphone on',
    { ...HERE, visitStatus: 'paused', transcriptionStatus: 'auto-reconnecting' },
    'active',
  ],
  ['a visit paused here', { ...HERE, visitStatus: 'paused', transcriptionStatus: 'paused' }, 'paused'],
  ['a visit that an earlier run left', { ...NOT_OPEN, ...HERE, visitId: null }, 'paused'],
  [
    'a visit that has just ended here',
    { ...HERE, visitStatus: 'completed', transcriptionStatus: 'idle' },
    'idle',
  ],
  [
    'a visit whose microphone is being opened',
    { ...HERE, visitStatus: 'in_progress', transcriptionStatus: 'connecting' },
    undefined,
  ],
  ['a visit that only another device recorded', { ...AWAY, isRecordedElsewhere: false }, 'idle'],
  ['a visit that went on at another device', { ...AWAY, wasSavedHere: true }, 'idle'],
] as const)('the widget shows %s', (_what, { wasSavedHere, isRecordedElsewhere, ...live }, mode) => {
  expect(toWidgetState({ visit, live, wasSavedHere, isRecordedElsewhere })?.mode).toBe(mode)
})

test('what is not known yet leaves the widget as it is; no session lets it rest', () => {
  const nothing = { live: NOT_OPEN, wasSavedHere: false, isRecordedElsewhere: false }
  expect(toWidgetState({ visit: undefined, ...nothing })).toBeNull()
  expect(toWidgetState({ visit: null, ...nothing })).toEqual({ mode: 'idle' })
})
