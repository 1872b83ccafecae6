import { writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { SaveDialogOptions, SaveDialogReturnValue, Shell } from 'electron'
import { isWebAddress } from '../windows/page-address'
import type { RequestHandlers } from './handlers'

interface OutsideOptions {
  openExternal: Shell['openExternal']
  showSaveDialog: (options: SaveDialogOptions) => Promise<SaveDialogReturnValue>
  getDownloadsFolder: () => string
}

/** What leaves the application: addresses to the browser, documents to a folder of the clinician's choice. */
export const outsideRequests = ({ openExternal, showSaveDialog, getDownloadsFolder }: OutsideOptions) =>
  ({
    'open-external-url': async (_sender, address) => {
      if (isWebAddress(address)) await openExternal(address)
    },

    'pdf:open': async (_sender, { data, fileName }) => {
      const { canceled, filePath } = await showSaveDialog({
        defaultPath: join(getDownloadsFolder(), fileName),
        filters: [{ name: 'PDF', extensions: ['pdf'] }],
      })
      if (canceled || !filePath) return { success: false, canceled: true }
      await writeFile(filePath, data)
      return { success: true }
    },
  }) satisfies Partial<RequestHandlers>
