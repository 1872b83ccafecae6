import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import packageJson from '../../package.json' with { type: 'json' }
import { readOptions } from './options.ts'

const getPath = () => join(readOptions().home, 'installed-version')

/** An installed update changes what the application says of itself; its code stays that of this folder. */
export const readInstalledVersion = (): string =>
  existsSync(getPath()) ? readFileSync(getPath(), 'utf8') : packageJson.version

export function writeInstalledVersion(version: string): void {
  mkdirSync(readOptions().home, { recursive: true })
  writeFileSync(getPath(), version)
}
