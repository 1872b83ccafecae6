/*
 * Installs the packaging and signing tools into a folder of their own and hands them out with
 * types written here by hand. Nothing is loaded until a tool is asked for, so this module can be
 * imported before the tools exist; installing has to come before the first request.
 */
import { execFileSync } from 'node:child_process'
import { createRequire } from 'node:module'
import { join } from 'node:path'
import type { packagerOptions } from './packager-options.ts'

const FOLDER = join(import.meta.dirname, 'tools')

/** What we call of the release tools. They are no part of the repository's own packages. */
type Tools = {
  '@electron/packager': {
    packager: (
      options: ReturnType<typeof packagerOptions> & {
        electronVersion: string
        electronZipDir?: string | undefined
      },
    ) => Promise<string[]>
  }
  '@electron/fuses': {
    flipFuses: (program: string, fuses: Record<string | number, string | boolean>) => Promise<unknown>
  }
  '@electron/osx-sign': {
    signAsync: (options: {
      app: string
      identity: string
      identityValidation?: boolean
      optionsForFile: () => { entitlements: string; hardenedRuntime: boolean; timestamp?: string }
    }) => Promise<void>
  }
  'electron-winstaller': { createWindowsInstaller: (options: Record<string, unknown>) => Promise<void> }
}

/**
 * Resolves names from the tools folder, not from the repository's own node_modules.
 */
const load = createRequire(join(FOLDER, 'package.json'))

export function installTools(): void {
  execFileSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], {
    cwd: FOLDER,
    stdio: 'inherit',
    shell: process.platform === 'win32',
  })
}

/**
 * The name picks the type, but nothing compares it with the loaded package at run time.
 */
export const tool = <Name extends keyof Tools>(name: Name): Tools[Name] => load(name)
