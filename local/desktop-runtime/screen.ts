/*
 * Answers questions about displays and the pointer from the shared `system` state, and lets the
 * controls change it. Nothing is cached here, so the next question sees a change at once. Setting
 * the displays also emits an event, while moving the pointer is silent.
 */
import { EventEmitter } from 'node:events'
import type { Point, Rectangle, Screen as RealScreen } from 'electron'
import { addControls } from './controls.ts'
import { system, type SystemState } from './system.ts'
import type { StandsFor } from './stands-for.ts'

class Screen extends EventEmitter implements StandsFor<RealScreen> {
  getAllDisplays = () => system.displays
  getPrimaryDisplay = () => system.displays[0]
  getCursorScreenPoint = () => system.pointer
  getDisplayMatching = (area: Rectangle) => best(({ bounds }) => overlap(bounds, area))
  getDisplayNearestPoint = ({ x, y }: Point) =>
    best(({ bounds }) => overlap(bounds, { x, y, width: 1, height: 1 }))
}

export const screen = new Screen()

function best(score: (display: SystemState['displays'][number]) => number) {
  // toSorted works on a copy, so the primary display keeps its first place in `system.displays`.
  // Equal scores keep their order: where nothing overlaps, the first display is the answer.
  return system.displays.toSorted((one, other) => score(other) - score(one))[0]!
}

function overlap(one: Rectangle, other: Rectangle): number {
  const width = Math.min(one.x + one.width, other.x + other.width) - Math.max(one.x, other.x)
  const height = Math.min(one.y + one.height, other.y + other.height) - Math.max(one.y, other.y)
  // Clamped before multiplying, since two negative sides would make a positive area.
  return Math.max(0, width) * Math.max(0, height)
}

addControls('screen', {
  movePointer: (x: number, y: number) => void (system.pointer = { x, y }),
  setDisplays: (displays: SystemState['displays']) => {
    // Both lengths are read before the assignment, because their difference names the event: from
    // 1 to 2 is `display-added`, from 2 to 2 `display-metrics-changed`.
    const [before, after] = [system.displays.length, displays.length]
    system.displays = displays
    const event =
      after > before ? 'display-added' : after < before ? 'display-removed' : 'display-metrics-changed'
    screen.emit(event, {}, displays.at(-1), ['bounds', 'workArea'])
  },
})
