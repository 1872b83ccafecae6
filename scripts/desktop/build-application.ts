// Compiles the application for this machine, where a stand-in takes its platform's place, into the folder that
// `scripts/kept-builds.ts` names.
import { cpSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { DESKTOP } from '../kept-builds.ts'
import { buildShell, bundle } from './build-shell.ts'

const STAND_IN = fileURLToPath(new URL('../../local/desktop-runtime', import.meta.url))
/** What runs in pages and in a process of its own. */
const READ_AS_FILES = ['page-side.js', 'system-audio-capture.js']

await buildShell(join(DESKTOP, 'desktop/build'))

// Where the shell imports "electron", it finds the stand-in, as it would find the platform's package.
const platform = join(DESKTOP, 'node_modules/electron')
await bundle(
  platform,
  { index: 'local/desktop-runtime/electron.ts', start: 'local/desktop-runtime/start.ts' },
  { entryFileNames: '[name].js', chunkFileNames: '[name]-[hash].js' },
)
for (const file of READ_AS_FILES) cpSync(join(STAND_IN, file), join(platform, file))
writeFileSync(join(platform, 'package.json'), JSON.stringify({ type: 'module', exports: './index.js' }))
