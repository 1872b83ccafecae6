/*
 * Builds the extension folder from nothing: it empties the folder, bundles the scripts, copies the
 * static files, and writes the manifest last. The manifest is then read back as a list of files
 * that must exist, so a name that differs between the tables here and the manifest fails the build
 * instead of the browser's loading.
 */
import { existsSync } from 'node:fs'
import { cp, mkdir, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { build } from 'vite'
import { builtManifest, filesOf, type BuildOptions } from './built-manifest.ts'
import { ownTexts } from './own-texts.ts'

/**
 * Sources in both tables are relative to this folder, two levels above the module, wherever the
 * command is run.
 */
const ROOT = fileURLToPath(new URL('../..', import.meta.url))

/**
 * Names in the finished folder, each with its source. The manifest refers to the names, so a
 * rename has to happen in both places.
 */
const SCRIPTS = {
  'service-worker.js': 'extension/src/background/service-worker.ts',
  'popup.js': 'extension/src/popup/popup.ts',
  'call-card.js': 'extension/src/content/call-card.ts',
}

/**
 * The entry '.' spreads the contents of the icons folder over the top level instead of making a
 * folder for them.
 */
const COPIES = {
  '.': 'extension/icons',
  'popup.html': 'extension/src/popup/popup.html',
  'popup.css': 'extension/src/popup/popup.css',
  'theme.css': 'extension/src/shared/theme.css',
  'mark.svg': 'public/logo-mark.svg',
  'mark-dark.svg': 'public/logo-white-small.svg',
}

/** Writes the extension, ready to be loaded, into the folder. */
export async function buildExtension(folder: string, options: BuildOptions): Promise<void> {
  // A file left from an earlier build could otherwise satisfy the check for missing files. With
  // force, a folder that does not exist yet is no error.
  await rm(folder, { recursive: true, force: true })
  await mkdir(folder, { recursive: true })
  await Promise.all(
    Object.entries(SCRIPTS).map(([name, source]) => bundle(folder, name, source, options.appOrigin)),
  )
  await Promise.all(
    Object.entries(COPIES).map(([name, source]) =>
      cp(join(ROOT, source), join(folder, name), { recursive: true }),
    ),
  )
  const manifest = builtManifest(options)
  await writeFile(join(folder, 'manifest.json'), `${JSON.stringify(manifest, null, 2)}\n`)
  const missing = filesOf(manifest).filter((file) => !existsSync(join(folder, file)))
  if (missing.length > 0) throw new Error(`manifest references missing files: ${missing.join(', ')}`)
}

/** One script with all that it imports, because the browser loads each of them alone. */
async function bundle(folder: string, name: string, source: string, appOrigin: string) {
  // Several of these builds write into one folder at the same time, so none may empty it. The web
  // application's Vite configuration is kept out, and the origin is put in as a quoted literal
  // because define inserts its values as code.
  await build({
    configFile: false,
    logLevel: 'warn',
    root: ROOT,
    publicDir: false,
    plugins: [ownTexts()],
    resolve: { alias: { '@': join(ROOT, 'src') } },
    define: { __HALVEND_APP_URL__: JSON.stringify(appOrigin) },
    build: {
      outDir: folder,
      emptyOutDir: false,
      target: 'chrome116',
      modulePreload: false,
      rolldownOptions: { input: join(ROOT, source), output: { format: 'iife', entryFileNames: name } },
    },
  })
}
