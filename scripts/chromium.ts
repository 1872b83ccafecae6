import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { installPackages } from './debian.ts'

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome']

/** The browser for component and journey tests: by setting, on the path, or installed now. */
export function findOrInstallChromium(): string {
  const found = findChromium()
  if (found) return found
  installPackages('chromium')
  const installed = findChromium()
  if (installed) return installed
  throw new Error(
    'The tests need Chromium: install it with your package manager, or set CHROMIUM_PATH to the browser.',
  )
}

function findChromium(): string | undefined {
  const setting = process.env.CHROMIUM_PATH
  if (setting) {
    if (existsSync(setting)) return setting
    throw new Error(`CHROMIUM_PATH is set to ${setting}, but there is no such file.`)
  }
  const folders = (process.env.PATH ?? '').split(delimiter)
  return folders.flatMap((folder) => NAMES.map((name) => join(folder, name))).find((path) => existsSync(path))
}
