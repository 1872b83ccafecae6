import { join } from 'node:path'
import { loadEnvFile } from 'node:process'

/** Written by the build for each release channel: a name and a value on each line. */
export const ENVIRONMENT_FILE = 'desktop.env'

/** What the process was started with holds before the file. Without the file each setting has its default. */
export function loadEnvironment(folder: string) {
  try {
    loadEnvFile(join(folder, ENVIRONMENT_FILE))
  } catch {
    // An unpackaged run needs none.
  }
}
