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

/** Loaded when it is first needed: where its program is missing or does not fit, only dictation fails. */
export function createKeyboardHook(load: () => HookPackage = loadPackage): KeyboardHook {
  return {
    listen({ onKeyDown, onKeyUp }) {
      const { uIOhook, UiohookKey } = load()
      const names = new Map<number, KeyCode>(KEYS.map((key) => [UiohookKey[key], key]))
      const down = ({ keycode }: { keycode: number }) => onKeyDown(names.get(keycode) ?? null)
      const up = ({ keycode }: { keycode: number }) => onKeyUp(names.get(keycode) ?? null)
      uIOhook.start()
      uIOhook.on('keydown', down)
      uIOhook.on('keyup', up)
      return () => {
        uIOhook.off('keydown', down)
        uIOhook.off('keyup', up)
        uIOhook.stop()
      }
    },
    press(key, modifier) {
      const { uIOhook, UiohookKey } = load()
      uIOhook.keyTap(UiohookKey[key], [UiohookKey[modifier]])
    },
  }
}

function loadPackage(): HookPackage {
  const hook: typeof import('uiohook-napi') = createRequire(import.meta.url)('uiohook-napi')
  return hook
}
