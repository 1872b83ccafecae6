import { win32 } from 'node:path'

/** The Windows installer puts each version of the shell into a folder of its own, side by side. */
const VERSION_FOLDER = /^app-\d/i

/** On Windows, where all installed versions lie. A copy without an installer has its own folder. */
export function installFolderOf(executablePath: string): string {
  const folder = win32.dirname(executablePath)
  return VERSION_FOLDER.test(win32.basename(folder)) ? win32.dirname(folder) : folder
}

type Running = Pick<NodeJS.Process, 'platform' | 'execPath'>

/**
 * What the system is to start later: at a login, for a link. On Windows a program of the same name above the versions
 * starts the newest, and the one that runs may be an older one by then.
 */
export const findStarter = ({ platform, execPath }: Running = process): string =>
  platform === 'win32' ? win32.join(installFolderOf(execPath), win32.basename(execPath)) : execPath
