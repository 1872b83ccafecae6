import { EventEmitter } from 'node:events'
import { createRequire, Module } from 'node:module'
import type { HookPackage, KeyCode } from '../../desktop/dictation/keyboard-hook.ts'
import { addControls } from './controls.ts'
import type { RuntimeOptions } from './options.ts'
import { shortcuts } from './shortcuts.ts'

/** As the package numbers them. */
const KEYS: Record<KeyCode, number> = {
  Escape: 1,
  Ctrl: 29,
  V: 47,
  ShiftRight: 54,
  CtrlRight: 3613,
  AltRight: 3640,
  Meta: 3675,
  MetaRight: 3676,
}

/** A keyboard that does what a test says, in place of the computer's own. */
export function createKeyboard() {
  const events = new EventEmitter()
  const pressed: string[] = []
  const nameOf = (code: number) => Object.entries(KEYS).find(([, it]) => it === code)?.[0]
  let isOn = false
  const tell = (event: string) => (key: string) => {
    if (isOn) events.emit(event, { keycode: new Map(Object.entries(KEYS)).get(key) ?? 0 })
  }
  const hook: HookPackage = {
    UiohookKey: KEYS,
    uIOhook: {
      on: (event, listener) => events.on(event, listener),
      off: (event, listener) => events.off(event, listener),
      start: () => void (isOn = true),
      stop: () => void (isOn = false),
      keyTap: (key, modifiers) => void pressed.push([...modifiers, key].map(nameOf).join('+')),
    },
  }
  return {
    hook,
    /** What the shell has pressed for the application in front. */
    pressed,
    down: tell('keydown'),
    up: tell('keyup'),
  }
}

const load = createRequire(import.meta.url)

/** Puts it where the shell finds the package. On a screen that stays the package, with the computer's own keyboard. */
export function plugInKeyboard({ isHeadless, platform }: RuntimeOptions): void {
  if (!isHeadless) {
    leaveOwnKeyboard(platform)
    return
  }
  const { hook, pressed, down, up } = createKeyboard()
  const file = load.resolve('uiohook-napi')
  load.cache[file] = Object.assign(new Module(file), { exports: hook, loaded: true })
  const held = new Set<string>()
  addControls('keyboard', {
    down(key: string) {
      held.add(key)
      down(key)
      // The systems give a shortcut only to exactly its keys.
      if (held.size === 1) shortcuts.get(key)?.()
    },
    up(key: string) {
      held.delete(key)
      up(key)
    },
    pressed: () => pressed,
  })
}

/** Before the shell takes this computer for another system: the package would look for that one's program. */
function leaveOwnKeyboard(platform: NodeJS.Platform): void {
  // Without an X server the package's program would end this one.
  if (process.platform === 'linux' && !process.env.DISPLAY) return
  try {
    const { uIOhook }: typeof import('uiohook-napi') = load('uiohook-napi')
    const tap = uIOhook.keyTap.bind(uIOhook)
    const isForMacs = platform === 'darwin' && process.platform !== 'darwin'
    // The programs here paste with Control.
    if (isForMacs)
      uIOhook.keyTap = (key, modifiers = []) =>
        tap(
          key,
          modifiers.map((it) => (it === KEYS.Meta ? KEYS.Ctrl : it)),
        )
    const press = (direction: 'down' | 'up') => (key: KeyCode) => uIOhook.keyToggle(KEYS[key], direction)
    addControls('keyboard', { down: press('down'), up: press('up') })
  } catch {
    // The shell finds out by itself.
  }
}
