import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { SystemState } from './system.ts'

/** What whoever starts the application decides about its machine. It travels in one environment variable. */
export type RuntimeOptions = {
  /** The application's own folder: its shell, its pages and what is shipped beside them. */
  folder: string
  /** Stands for the person's home folder: settings, sign-in and the pages' storage survive a restart there. */
  home: string
  platform: NodeJS.Platform
  isHeadless: boolean
  browserArguments?: string[] | undefined
  /** All windows live in one process, which is half of the work. A page that crashes takes the others with it. */
  hasSharedProcess?: boolean | undefined
  /** Runs in every page before its own code. */
  initScript?: string | undefined
  /** What differs from a usual machine. */
  system?: Partial<SystemState> | undefined
}

const VARIABLE = 'DESKTOP_RUNTIME_OPTIONS'

export const writeOptions = (options: RuntimeOptions) => ({ [VARIABLE]: JSON.stringify(options) })

export function readOptions(): RuntimeOptions {
  const text = process.env[VARIABLE]
  // Tests of single modules load the interface without a machine around it.
  if (!text)
    return {
      folder: process.cwd(),
      home: join(tmpdir(), 'halvend-desktop'),
      platform: process.platform,
      isHeadless: true,
    }
  const options: RuntimeOptions = JSON.parse(text)
  return options
}
