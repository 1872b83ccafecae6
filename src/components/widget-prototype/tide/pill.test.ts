/*
 * Checks the pure functions behind the pill: which mode wins when several things go on, when a
 * finished dictation is hidden, which box the pill gets and how dictation updates are merged.
 * Nothing is rendered. Each mode case overlays a few fields on a shared quiet state, so a row
 * names only what matters to it.
 */
import { expect, test } from 'vitest'
import { IDLE_DICTATE_ACTIVITY } from '@desktop/dictate-defaults'
import type { DictateActivity } from '@desktop/bridge-records'
import { mergeDictationActivity } from '../dictation/use-widget-dictation-activity'
import { getPillBox } from './pill-geometry'
import { getPillMode, maskDoneDictation } from './pill-mode'

const IDLE = { status: 'idle' } as const
const RECORDING = { status: 'recording', visitId: 7 } as const
const NOTHING = { session: IDLE, isStarting: false, isEnding: false, dictation: IDLE_DICTATE_ACTIVITY }
const dictating = (activity: Partial<DictateActivity>) => ({ ...IDLE_DICTATE_ACTIVITY, ...activity })

// The rows pin the order in getPillMode: session, start, dictation. An ending flag with an idle
// session gives 'idle', since the flag is read only inside the session branch.
test.each([
  ['nothing', {}, 'idle'],
  ['a live session, before a start and a dictation', { session: RECORDING, isStarting: true }, 'recording'],
  ['a session that is being ended', { session: RECORDING, isEnding: true }, 'ending'],
  ['an end that outlives its session', { isEnding: true }, 'idle'],
  [
    'a session on its way, before a dictation',
    { isStarting: true, dictation: dictating({ state: 'error' }) },
    'starting',
  ],
  ['a held dictation', { dictation: dictating({ state: 'listening' }) }, 'dictation'],
  ['a latched dictation', { dictation: dictating({ state: 'listening', latched: true }) }, 'handsFree'],
] as const)('the pill shows %s', (_, activity, mode) => {
  expect(getPillMode({ ...NOTHING, ...activity })).toBe(mode)
})

test('beside a session a finished dictation is silent, a blocked one is not', () => {
  const [done, blocked] = [dictating({ state: 'done' }), dictating({ state: 'blocked' })]
  // toBe compares identity: the shared idle object or the very activity passed in comes back, not
  // a copy.
  expect(maskDoneDictation({ ...NOTHING, session: RECORDING, dictation: done })).toBe(IDLE_DICTATE_ACTIVITY)
  expect(maskDoneDictation({ ...NOTHING, session: RECORDING, dictation: blocked })).toBe(blocked)
  expect(maskDoneDictation({ ...NOTHING, dictation: done })).toBe(done)
})

test('the pill lies along its edge', () => {
  // On a side edge 88 is the height; at the bottom it becomes the width, and the -2 moves from the
  // top to the left margin. The 8 goes to the docked side.
  const side = { height: 88, width: 32, marginTop: -2, marginRight: 0, marginBottom: 0, marginLeft: 0 }
  expect(getPillBox('left', 'recording', true)).toEqual({ ...side, marginLeft: 8 })
  expect(getPillBox('right', 'recording', true)).toEqual({ ...side, marginRight: 8 })
  expect(getPillBox('bottom', 'recording', true)).toEqual({
    height: 32,
    width: 88,
    marginTop: 0,
    marginRight: 0,
    marginBottom: 8,
    marginLeft: -2,
  })
})

test('a hands-free dictation stays one while its text is written', () => {
  const listening = dictating({ state: 'listening', latched: true })
  // The second activity does not set latched itself; the merge carries it over from the first, but
  // not into 'done'.
  const transcribing = mergeDictationActivity(listening, dictating({ state: 'transcribing' }))
  expect(transcribing).toEqual(dictating({ state: 'transcribing', latched: true }))
  expect(mergeDictationActivity(transcribing, dictating({ state: 'done' })).latched).toBe(false)
})
