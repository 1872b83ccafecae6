import { dirname } from 'node:path'
import { mkdirSync } from 'node:fs'
import type { Dialog, MessageBoxSyncOptions, SaveDialogOptions } from 'electron'
import { addControls } from './controls.ts'
import { system } from './system.ts'
import type { StandsFor } from './stands-for.ts'

/** A dialog may come with the window that it belongs to, as first value. */
const optionsOf = <T>(values: [T] | [unknown, T]): T => (values.length === 2 ? values[1] : values[0])

function showMessageBoxSync(...values: [MessageBoxSyncOptions] | [unknown, MessageBoxSyncOptions]): number {
  const options = optionsOf(values)
  system.dialogs.push(options)
  const { buttons = ['OK'], cancelId = 0 } = options
  const chosen = system.buttons.findIndex((button) => buttons.includes(button))
  if (chosen < 0) return cancelId
  const [button = ''] = system.buttons.splice(chosen, 1)
  return buttons.indexOf(button)
}

function showSaveDialogSync(...values: [SaveDialogOptions] | [unknown, SaveDialogOptions]): string {
  const options = optionsOf(values)
  system.dialogs.push(options)
  const path = system.savePath === undefined ? options.defaultPath : system.savePath
  if (path) mkdirSync(dirname(path), { recursive: true })
  return path ?? ''
}

export const dialog = {
  showMessageBoxSync,
  showMessageBox: async (...values: Parameters<typeof showMessageBoxSync>) => ({
    response: showMessageBoxSync(...values),
    checkboxChecked: false,
  }),
  showSaveDialogSync,
  showSaveDialog: async (...values: Parameters<typeof showSaveDialogSync>) => {
    const filePath = showSaveDialogSync(...values)
    return { filePath, canceled: !filePath }
  },
  showErrorBox: (title: string, content: string) =>
    void system.dialogs.push({ message: title, detail: content }),
} satisfies StandsFor<Dialog>

addControls('system', {
  read: () => system,
  change: (change: Partial<typeof system>) => void Object.assign(system, change),
})
