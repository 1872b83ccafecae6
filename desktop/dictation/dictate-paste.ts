import type { KeyboardHook } from './keyboard-hook'

/** The clinician's finger leaves the hotkey first: it would make another command of the paste. */
const PASTE_DELAY_MS = 120
/** Nobody holds the hotkey that long after the end: its release was missed. */
const LONGEST_RELEASE_MS = 10_000

export interface PasteDeps {
  platform: string
  keyboard: KeyboardHook
  writeClipboard(text: string): void
  /** Settles when the hotkey is up. */
  hotkeyReleased(): Promise<void>
}

/** Pastes into the application in front. The text stays on the clipboard, should there be no field for it. */
export async function pasteDictation(text: string, deps: PasteDeps) {
  deps.writeClipboard(text)
  await pause(PASTE_DELAY_MS)
  await Promise.race([deps.hotkeyReleased(), pause(LONGEST_RELEASE_MS)])
  deps.keyboard.press('V', deps.platform === 'darwin' ? 'Meta' : 'Ctrl')
}

const pause = (delayMs: number) => new Promise<void>((resolve) => void setTimeout(resolve, delayMs))
