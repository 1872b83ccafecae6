import { dirname } from 'node:path'
import { mkdirSync } from 'node:fs'
import type { BaseWindow, Dialog, MessageBoxSyncOptions, SaveDialogOptions } from 'electron'
import { addControls } from './controls.ts'
import { readOptions } from './options.ts'
import { system } from './system.ts'
import type { StandsFor } from './stands-for.ts'

type Given<Options> = [Options] | [window: Pick<BaseWindow, 'isVisible'>, options: Options]

const optionsOf = <Options>(given: Given<Options>): Options => (given.length === 2 ? given[1] : given[0])

/** How long a person takes to read what stands in the way. */
const READING_MS = 3_000

/** Nothing else happens in this process meanwhile. */
const holdUp = () => void Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, READING_MS)

/** The button that the person has said to choose. */
function takeAnswer({ buttons = ['OK'] }: MessageBoxSyncOptions): number | undefined {
  const chosen = system.buttons.findIndex((button) => buttons.includes(button))
  return chosen < 0 ? undefined : buttons.indexOf(system.buttons.splice(chosen, 1).join())
}

function showMessageBoxSync(...given: Given<MessageBoxSyncOptions>): number {
  const options = optionsOf(given)
  system.dialogs.push(options)
  holdUp()
  return takeAnswer(options) ?? options.cancelId ?? 0
}

/** The boxes that stand on a window until somebody answers them. */
const openBoxes = new Map<MessageBoxSyncOptions, (button: number) => void>()

function standOpen(options: MessageBoxSyncOptions): Promise<number> {
  const { message, buttons = ['OK'] } = options
  // On a screen nothing else would show it.
  if (!readOptions().isHeadless) console.log(`${message} (dialog.choose ${buttons.join(' | ')})`)
  return new Promise((resolve) => void openBoxes.set(options, resolve))
}

/** Only a window that shows can carry a box. Without one, a Mac holds up the whole process. */
async function showMessageBox(...given: Given<MessageBoxSyncOptions>) {
  const options = optionsOf(given)
  if (given.length === 1 || !given[0].isVisible())
    return { response: showMessageBoxSync(options), checkboxChecked: false }
  system.dialogs.push(options)
  return { response: takeAnswer(options) ?? (await standOpen(options)), checkboxChecked: false }
}

function save(given: Given<SaveDialogOptions>): string {
  const options = optionsOf(given)
  system.dialogs.push(options)
  const path = system.savePath === undefined ? options.defaultPath : system.savePath
  if (path) mkdirSync(dirname(path), { recursive: true })
  return path ?? ''
}

export const dialog = {
  showMessageBoxSync,
  showMessageBox,
  showSaveDialogSync: (...given: Given<SaveDialogOptions>) => {
    holdUp()
    return save(given)
  },
  showSaveDialog: async (...given: Given<SaveDialogOptions>) => {
    const filePath = save(given)
    return { filePath, canceled: !filePath }
  },
  showErrorBox: (title: string, content: string) => {
    system.dialogs.push({ message: title, detail: content })
    holdUp()
  },
} satisfies StandsFor<Dialog>

addControls('dialog', {
  /** Gives the question that had the button. */
  choose(button: string) {
    for (const [question, answer] of openBoxes) {
      const { buttons = ['OK'] } = question
      if (!buttons.includes(button)) continue
      openBoxes.delete(question)
      answer(buttons.indexOf(button))
      return question
    }
    throw new Error(`No open question has the button "${button}".`)
  },
})

addControls('system', {
  read: () => system,
  change: (change: Partial<typeof system>) => void Object.assign(system, change),
})
