// Builds the browser extension into extension/dist, for the web application at HALVEND_APP_URL.
import { relative } from 'node:path'
import { fileURLToPath } from 'node:url'
import { readAppOrigin } from './app-origin.ts'
import { buildExtension } from './build-extension.ts'

/**
 * Resolved from the module, so the working directory does not move the output.
 */
const FOLDER = fileURLToPath(new URL('../dist', import.meta.url))

try {
  const { HALVEND_APP_URL, HALVEND_EXTENSION_NAME } = process.env
  const appOrigin = readAppOrigin(HALVEND_APP_URL, process.argv.includes('--dev'))
  // An empty name becomes undefined, because only undefined lets the manifest's own name apply as
  // the default.
  await buildExtension(FOLDER, {
    appOrigin,
    isForStore: process.argv.includes('--store'),
    name: HALVEND_EXTENSION_NAME || undefined,
  })
  console.log(`Extension built to ${relative('.', FOLDER)} for ${appOrigin}`)
} catch (error) {
  console.error(error instanceof Error ? error.message : error)
  // Marks the run as failed for calling scripts, yet lets the process end by itself.
  process.exitCode = 1
}
