import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createDictateHotkeyListener } from './dictate-hotkey'
import { createKeyboard } from '../../local/desktop-runtime/keyboard-hook'
import { createKeyboardHook } from './keyboard-hook'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const HOTKEY = 'AltRight'

function listen() {
  const told: string[] = []
  const shell = { hotkey: 'altRight' as const, isBlocked: false, isEscapeClaimed: false }
  const { hook, down, up } = createKeyboard()
  const listener = createDictateHotkeyListener({
    keyboard: createKeyboardHook(() => hook),
    getHotkey: () => shell.hotkey,
    onHoldStart(source) {
      if (!shell.isBlocked) told.push(`start by ${source}`)
      return !shell.isBlocked
    },
    onHoldEnd: () => void told.push('paste'),
    onAbort: (reason) => void told.push(reason),
    onLatch: () => void told.push('latch'),
    isEscapeClaimed: () => shell.isEscapeClaimed,
  })
  listener.start()
  /** Steps such as `down`, `up`, `KeyE` for any other key, or a time in milliseconds. */
  function play(steps: readonly (string | number)[]) {
    for (const step of steps) {
      if (typeof step === 'number') vi.advanceTimersByTime(step)
      else if (step === 'down') down(HOTKEY)
      else if (step === 'up') up(HOTKEY)
      else down(step)
    }
    return told.splice(0)
  }
  return { listener, play, shell }
}

const START = 'start by shortcut'
const LATCH = ['down', 200, 'up', 350, 'down'] as const

test.each([
  ['a hold is pasted', ['down', 'down', 300, 'up', 1_000], [START, 'paste']],
  ['a tap alone is dropped', ['down', 299, 'up', 399], [START]],
  ['a tap alone is dropped in the end', ['down', 299, 'up', 400], [START, 'dropped']],
  ['a late second press is a new hold', ['down', 200, 'up', 401, 'down'], [START, 'dropped', START]],
  ['a double tap goes on until the next press', [...LATCH, 'down', 500, 'up', 'KeyE'], [START, 'latch']],
  ['the next press ends it', [...LATCH, 'up', 9_000, 'down', 'up'], [START, 'latch', 'paste']],
  ['another key makes the hotkey a modifier', ['down', 100, 'KeyE', 500, 'up'], [START, 'dropped']],
  ['so does one after a tap', ['down', 100, 'up', 'KeyE', 500], [START, 'dropped']],
  ['Escape cancels a hold', ['down', 500, 'Escape', 'up'], [START, 'cancelled']],
  ['Escape cancels a hands-free dictation', [...LATCH, 'up', 'Escape'], [START, 'latch', 'cancelled']],
  ['a hold ends after two minutes', ['down', 119_999, 1, 500, 'up'], [START, 'paste']],
  ['hands-free ends after ten', [...LATCH, 'up', 600_000], [START, 'latch', 'paste']],
] as const)('%s', (_, steps, told) => {
  expect(listen().play(steps)).toEqual(told)
})

test('nothing follows a press that was refused', () => {
  const { play, shell } = listen()
  shell.isBlocked = true
  expect(play(['down', 500, 'up', 'down', 100, 'Escape', 'up', 500])).toEqual([])
})

test('Escape is left to its shortcut, which hears nothing while the hotkey is down', () => {
  const { listener, play, shell } = listen()
  shell.isEscapeClaimed = true
  expect(play(['down', 500, 'Escape', 'up'])).toEqual([START, 'cancelled'])
  expect(play([...LATCH, 'up', 'Escape'])).toEqual([START, 'latch'])
  listener.cancel()
  expect(play([])).toEqual(['cancelled'])
})

test('the button starts and stops a hands-free dictation, but not one that is held', () => {
  const { listener, play } = listen()
  expect([listener.toggleHandsFree('widget'), listener.toggleHandsFree('widget')]).toEqual([
    'started',
    'stopped',
  ])
  expect(play([])).toEqual(['start by widget', 'latch', 'paste'])
  play(['down'])
  expect(listener.toggleHandsFree('widget')).toBe('busy')
  listener.stop()
  expect(play(['up', 'down'])).toEqual(['dropped'])
})
