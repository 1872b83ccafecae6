import { createRequire } from 'node:module'

/** The physical keys that dictation knows. Without "Right" a modifier is the left one. */
const KEYS = ['Escape', 'AltRight', 'CtrlRight', 'ShiftRight', 'MetaRight', 'Ctrl', 'Meta', 'V'] as const
export type KeyCode = (typeof KEYS)[number]

export interface KeyboardListener {
  /** Again and again while the key is held, where the system repeats keys. Null for any other key. */
  onKeyDown: (key: KeyCode | null) => void
  onKeyUp: (key: KeyCode | null) => void
}

/** The keyboard of the whole computer, whichever application is in front. */
export interface KeyboardHook {
  /** Gives the function that ends it. Throws where the system lets nobody listen. */
  listen(listener: KeyboardListener): () => void
  /** Presses a key for the application in front, with a modifier held. */
  press(key: KeyCode, modifier: KeyCode): void
}

/** What we use of the package. */
export interface HookPackage {
  UiohookKey: Record<KeyCode, number>
  uIOhook: {
    on(event: 'keydown' | 'keyup', listener: (event: { keycode: number }) => void): unknown
    off(event: 'keydown' | 'keyup', listener: (event: { keycode: number }) => void): unknown
    start(): void
    stop(): void
    keyTap(key: number, modifiers: number[]): void
  }
}

export function adaptKeyboardHook({ uIOhook, UiohookKey }: HookPackage): KeyboardHook {
  const names = new Map<number, KeyCode>(KEYS.map((key) => [UiohookKey[key], key]))
  const nameOf = ({ keycode }: { keycode: number }) => names.get(keycode) ?? null
  return {
    listen({ onKeyDown, onKeyUp }) {
      const down = (event: { keycode: number }) => onKeyDown(nameOf(event))
      const up = (event: { keycode: number }) => onKeyUp(nameOf(event))
      uIOhook.start()
      uIOhook.on('keydown', down)
      uIOhook.on('keyup', up)
      return () => {
        uIOhook.off('keydown', down)
        uIOhook.off('keyup', up)
        uIOhook.stop()
      }
    },
    press: (key, modifier) => uIOhook.keyTap(UiohookKey[key], [UiohookKey[modifier]]),
  }
}

/** A program that the system loads into the application: it may be missing, or not fit. Without it there is no dictation. */
export function loadKeyboardHook(): KeyboardHook | null {
  try {
    // Not imported, so that the rest of the application starts without it.
    const hook: typeof import('uiohook-napi') = createRequire(import.meta.url)('uiohook-napi')
    return adaptKeyboardHook(hook)
  } catch (problem) {
    console.warn('[dictate] the keyboard cannot be heard:', problem)
    return null
  }
}
