/*
 * Moves a fake clock to either side of the two-minute limit and compares the merged lists.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { clearDrivePicks, recordDrivePicks, withRecentDrivePicks } from './drive-picks'

afterEach(() => {
  vi.useRealTimers()
  // The picks sit in one module-level map and would otherwise leak into the next test.
  clearDrivePicks()
})

test('a picked file joins the list for two minutes, unless the list has it', () => {
  vi.useFakeTimers()
  recordDrivePicks([
    { id: 'a', name: 'Plan.pdf' },
    { id: 'b', name: 'Labs.pdf' },
  ])
  const ids = () => withRecentDrivePicks([{ id: 'b' }, { id: 'c' }]).map((file) => file.id)
  vi.advanceTimersByTime(119_000)
  expect(ids()).toEqual(['b', 'c', 'a'])
  vi.advanceTimersByTime(2_000)
  // 119 s and 2 s make 121 s, past the limit of 120 s.
  expect(ids()).toEqual(['b', 'c'])
})
