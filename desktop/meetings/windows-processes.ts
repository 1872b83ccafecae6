import { win32 } from 'node:path'
import { installFolderOf } from '../start-up/install-folder'
import type { InputHolder } from './records'

/** Running programs by the lower-case names of their files, from what `tasklist` prints. */
export const parseTasklistImageNames = (output: string) =>
  new Set(Array.from(output.matchAll(/^"([^"\n]*)"/gm), ([, image = '']) => image.toLowerCase()))

/** Null for an application from the store, which has no file that we know. */
export const imageOf = ({ path }: InputHolder) => (path === null ? null : imageAt(path))
const imageAt = (path: string) => win32.basename(path).toLowerCase()

/** Whether the shell itself holds the microphone, in any of its installed versions. */
export function isOwnWindowsProcess(holder: InputHolder, executablePath: string) {
  if (holder.path === null) return false
  return (
    imageOf(holder) === imageAt(executablePath) ||
    holder.path.toLowerCase().startsWith(`${installFolderOf(executablePath).toLowerCase()}\\`)
  )
}

/** A program that crashed never wrote down that it stopped listening. */
export const selectLiveHolders = (
  holders: InputHolder[],
  runningImages: ReadonlySet<string> | null,
  executablePath: string,
) =>
  holders.filter((holder) => {
    const image = imageOf(holder)
    const isRunning = image === null || !runningImages || runningImages.has(image)
    return isRunning && !isOwnWindowsProcess(holder, executablePath)
  })
