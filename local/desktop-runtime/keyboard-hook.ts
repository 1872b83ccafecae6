import { realpathSync, writeFileSync } from 'node:fs'
import { createRequire, Module } from 'node:module'
import { join } from 'node:path'
import {
  KEYBOARD_HOOK,
  type KeyboardHook,
  type KeyboardListener,
} from '../../desktop/dictation/keyboard-hook.ts'
import { addControls } from './controls.ts'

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

/** Puts it where the shell looks for the computer's own. */
export function plugInKeyboard(folder: string): void {
  const { hook, pressed, down, up } = createKeyboard()
  const file = join(realpathSync(folder), 'desktop/build-resources', KEYBOARD_HOOK)
  writeFileSync(file, '')
  const loaded = Object.assign(new Module(file), { exports: hook, loaded: true })
  createRequire(import.meta.url).cache[file] = loaded
  addControls('keyboard', { down, up, pressed: () => pressed })
}
