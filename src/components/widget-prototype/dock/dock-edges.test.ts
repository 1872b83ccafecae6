/*
 * Checks which edge a drop point leads to, ties included, and how a stored edge is read back.
 */
import { expect, test, vi } from 'vitest'
import { nearestDockEdge, readDockEdge } from './dock-edges'

// On this screen the bottom dock point is (720, 890), about 191 px from the first pointer; the
// left one, (10, 450), is about 734 px away.
test.each([
  [{ x: 700, y: 700 }, 'bottom'],
  [{ x: 200, y: 800 }, 'left'],
  [{ x: 1300, y: 100 }, 'right'],
  [{ x: 720, y: 0 }, 'left'], // as far from the right edge
] as const)('a pill let go at %o docks at the nearest edge: %s', (point, edge) => {
  expect(nearestDockEdge(point, { width: 1440, height: 900 })).toBe(edge)
})

test.each([
  ['bottom', 'bottom'],
  ['top', 'left'],
  [null, 'left'],
])('the stored edge %s docks the widget at: %s', (stored, edge) => {
  vi.stubGlobal('localStorage', { getItem: () => stored })
  expect(readDockEdge()).toBe(edge)
})
