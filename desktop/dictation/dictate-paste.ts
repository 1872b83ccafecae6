import type { Clipboard, MessageBoxOptions } from 'electron'
import type { Ask } from '../questions/questions'
import type { KeyboardHook } from './keyboard-hook'

/** The clinician's finger leaves the hotkey first: it would make another command of the paste. */
const PASTE_DELAY_MS = 120
/** The application in front reads the clipboard in its own time. */
const CLIPBOARD_READ_MS = 300

/** Another program has the clipboard for a moment only. */
const COPY_TRIES = 10
const COPY_PAUSE_MS = 100

export interface PasteDeps {
  platform: string
  keyboard: KeyboardHook
  clipboard: Pick<Clipboard, 'readText' | 'writeText'>
  ask: Ask
  /** Settles when a key can be pressed. */
  keysAreFree: () => Promise<void>
}

const DISCARD = 1
const NOT_PASTED: MessageBoxOptions = {
  type: 'warning',
  title: 'Dictate',
  message: 'Your dictation was not pasted.',
  detail: 'Another program is using the clipboard. The text is kept: copy it again, then paste it yourself.',
  buttons: ['Copy text', 'Discard text'],
  defaultId: 0,
  cancelId: 0,
}

/**
 * Pastes into the application in front. The text stays on the clipboard, should there be no field for it. Where the
 * clipboard does not take it, nothing is pasted: that would be the dictation before, about another patient.
 */
export function createPaste(deps: PasteDeps) {
  /** Until the text before is pasted, the clipboard keeps it. */
  let pasted: Promise<void> = Promise.resolve()
  /** One text after the other: they are asked about in the same words. */
  let copiedByHand: Promise<unknown> = Promise.resolve()
  let waitingTexts = 0

  function askToCopy(text: string) {
    const isCopied = copiedByHand.then(() => copyByHand(text, deps))
    copiedByHand = isCopied.catch(() => {})
    return isCopied
  }

  return {
    /** Some text has been neither pasted nor given up. */
    isPasting: () => waitingTexts > 0,

    /** False when the clinician gave the text up. */
    paste: (text: string): Promise<boolean> => {
      waitingTexts += 1
      const copied = pasted.then(() => copy(text, deps))
      pasted = copied.then((isCopied) => (isCopied ? pressPaste(deps) : undefined)).catch(reportNotPressed)
      const isTaken = copied.then((isCopied) => isCopied || askToCopy(text))
      void Promise.allSettled([pasted, isTaken]).then(() => (waitingTexts -= 1))
      return isTaken
    },
  }
}

/** The text is on the clipboard all the same. */
const reportNotPressed = (problem: unknown) => console.warn('[dictate] the paste was not pressed:', problem)

async function copyByHand(text: string, deps: PasteDeps): Promise<boolean> {
  do {
    if ((await deps.ask('dictation', NOT_PASTED)) === DISCARD) return false
  } while (!(await copy(text, deps)))
  return true
}

async function copy(text: string, { clipboard, platform }: PasteDeps): Promise<boolean> {
  for (let tries = 0; tries < COPY_TRIES; tries += 1) {
    if (tries > 0) await pause(COPY_PAUSE_MS)
    try {
      await clipboard.writeText(text)
      // Windows gives the clipboard to one program at a time, and may keep silent about a text that it did not take.
      if (platform !== 'win32' || linesOf(await clipboard.readText()) === linesOf(text)) return true
    } catch {
      // Tried again.
    }
  }
  return false
}

const linesOf = (text: string) => text.replaceAll('\r\n', '\n')

async function pressPaste({ keyboard, platform, keysAreFree }: PasteDeps) {
  await pause(PASTE_DELAY_MS)
  await keysAreFree()
  keyboard.press('V', platform === 'darwin' ? 'Meta' : 'Ctrl')
  await pause(CLIPBOARD_READ_MS)
}

const pause = (delayMs: number) => new Promise<void>((resolve) => void setTimeout(resolve, delayMs))
