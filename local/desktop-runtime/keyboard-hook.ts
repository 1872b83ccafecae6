import type { KeyboardHook, KeyboardListener } from '../../desktop/dictation/keyboard-hook.ts'

/** A keyboard that does what a test says, in place of the computer's own. */
export function createKeyboard() {
  const listeners = new Set<KeyboardListener>()
  const pressed: string[] = []
  const hook: KeyboardHook = {
    listen(listener) {
      listeners.add(listener)
      return () => void listeners.delete(listener)
    },
    press: (key, modifier) => void pressed.push(`${modifier}+${key}`),
  }
  return {
    hook,
    /** What the shell has pressed for the application in front. */
    pressed,
    down: (key: string) => listeners.forEach((listener) => listener.onKeyDown(key)),
    up: (key: string) => listeners.forEach((listener) => listener.onKeyUp(key)),
  }
}
