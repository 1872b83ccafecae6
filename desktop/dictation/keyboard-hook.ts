import { createRequire } from 'node:module'

/** A physical key, named as web pages name it: `AltRight` is another key than `AltLeft`. */
export type KeyCode = string

export interface KeyboardListener {
  /** Again and again while the key is held, where the system repeats keys. */
  onKeyDown: (key: KeyCode) => void
  onKeyUp: (key: KeyCode) => void
}

/** The keyboard of the whole computer, whichever application is in front. */
export interface KeyboardHook {
  /** Gives the function that ends it. */
  listen(listener: KeyboardListener): () => void
  /** Presses a key for the application in front, with a modifier held. */
  press(key: KeyCode, modifier: KeyCode): void
}

/** Lies among the build resources of a release. */
export const KEYBOARD_HOOK = 'keyboard-hook.node'

/** The part of the application that the system loads into itself. Without it there is no dictation. */
export function loadKeyboardHook(file: string): KeyboardHook | null {
  try {
    const hook: KeyboardHook = createRequire(file)(file)
    return hook
  } catch {
    console.warn('[dictate] the keyboard hook is missing')
    return null
  }
}
