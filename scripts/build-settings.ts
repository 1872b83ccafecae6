import { readFileSync } from 'node:fs'
import { parseEnv } from 'node:util'
import { SETTING_NAMES } from '../src/config/environment/env-schema.ts'

/** What the pages are built with: `staging` reads settings/staging.env. Environment variables of the same names win. */
export function readBuildSettings(name: string): Record<string, string> {
  const files = name === 'preview' ? ['local', 'preview'] : [name]
  const committed = files.map((file) =>
    parseEnv(readFileSync(new URL(`../settings/${file}.env`, import.meta.url), 'utf8')),
  )
  const settings = Object.assign({}, ...committed, process.env)
  return Object.fromEntries(
    SETTING_NAMES.filter((setting) => settings[setting]).map((setting) => [setting, settings[setting]]),
  )
}
