import { spawnSync } from 'node:child_process'
import { basename, dirname, resolve } from 'node:path'

/** The installer gives each launch 15 seconds. */
const SHORTCUT_LIMIT_MS = 10_000

/** What the Windows installer launches the application for, and what its own program then does with the shortcuts. */
const SHORTCUT_CHANGES: Record<string, string | null> = {
  '--squirrel-install': '--createShortcut',
  '--squirrel-updated': '--createShortcut',
  '--squirrel-uninstall': '--removeShortcut',
  '--squirrel-obsolete': null,
}

/** Right after the installation, while the installer still works. */
export const isFirstRun = ({ argv }: Pick<NodeJS.Process, 'argv'> = process) =>
  argv.includes('--squirrel-firstrun')

type Launch = Pick<NodeJS.Process, 'platform' | 'argv' | 'execPath'>
type Run = (program: string, options: string[]) => unknown

const runBriefly: Run = (program, options) => spawnSync(program, options, { timeout: SHORTCUT_LIMIT_MS })

/** True when the installer launched the application for itself: then nobody waits for a window. */
export function handleInstallerEvent(
  { platform, argv, execPath }: Launch = process,
  run = runBriefly,
): boolean {
  const event = argv[1]
  if (platform !== 'win32' || event === undefined || !Object.hasOwn(SHORTCUT_CHANGES, event)) return false
  const change = SHORTCUT_CHANGES[event]
  // The installer's program stands above the folder of each version.
  if (change) run(resolve(dirname(execPath), '../Update.exe'), [change, basename(execPath)])
  return true
}
