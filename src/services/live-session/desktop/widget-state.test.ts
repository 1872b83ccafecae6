import { expect, test } from 'vitest'
import { visitDetail } from '../live-visit/visit-fixture'
import { toWidgetState } from './widget-state'

const NOT_OPEN = { visitId: null, visitStatus: 'pending' } as const

test.each([
  ['a visit recorded here', { visitId: 12, visitStatus: 'in_progress' }, 'active'],
  ['a visit paused here', { visitId: 12, visitStatus: 'paused' }, 'paused'],
  ['a visit that an earlier run left', NOT_OPEN, 'paused'],
  ['a visit that has just ended here', { visitId: 12, visitStatus: 'completed' }, 'idle'],
  ['the visit before, while a new one starts', { visitId: 13, visitStatus: 'in_progress' }, undefined],
] as const)('the widget shows %s', (_what, live, mode) => {
  const active = { ...visitDetail({ status: 'in_progress' }), prepNotes: 'Ask about sleep' }
  expect(toWidgetState(active, live)?.mode).toBe(mode)
})

test('what the backend has not told yet leaves the widget as it is; no session lets it rest', () => {
  expect(toWidgetState(undefined, NOT_OPEN)).toBeNull()
  expect(toWidgetState(null, { visitId: 12, visitStatus: 'in_progress' })).toBeNull()
  expect(toWidgetState(null, NOT_OPEN)).toEqual({ mode: 'idle' })
})
