import { spawn } from 'node:child_process'
import { createHash } from 'node:crypto'
import { once } from 'node:events'
import { existsSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { readBuildSettings } from './build-settings.ts'

/** The built pages that the local services serve. */
export const PAGES = 'dist/preview'
export const EXTENSION = 'extension/dist'
export const DESKTOP = 'dist/desktop'

/** True once they are there. */
export function buildPages(): Promise<boolean> {
  return buildOnce({
    name: 'the pages',
    folder: PAGES,
    sources: [
      'src',
      'desktop/shared',
      'public',
      'settings',
      'scripts',
      'index.html',
      'vite.config.ts',
      ...PACKAGES,
    ],
    settings: readBuildSettings('preview'),
    command: ['vite', 'build', '--mode', 'preview', '--outDir', PAGES, '--logLevel', 'error'],
  })
}

/** The desktop application, with a stand-in for its platform. True once it is there. */
export function buildDesktop(): Promise<boolean> {
  return buildOnce({
    name: 'the desktop application',
    folder: DESKTOP,
    sources: ['desktop', 'local/desktop-runtime', 'scripts', ...PACKAGES],
    settings: {},
    command: ['tsx', 'scripts/desktop/build-application.ts'],
  })
}

/** For the web application at this address. True once it is there. */
export function buildExtension(address: string): Promise<boolean> {
  const own = ['build', 'icons', 'manifest.json', 'src'].map((name) => `extension/${name}`)
  return buildOnce({
    name: 'the browser extension',
    folder: EXTENSION,
    sources: ['src', 'public', ...own, ...PACKAGES],
    settings: { HALVEND_APP_URL: address },
    command: ['tsx', 'extension/build/main.ts'],
  })
}

const LONGEST_BUILD_MS = 10 * 60_000
const PACKAGES = ['package.json', 'package-lock.json']

type Build = {
  name: string
  folder: string
  sources: string[]
  /** Environment variables. */
  settings: Record<string, string>
  command: string[]
}

/** Builds only when sources or settings differ from those of the last time, which are noted in its folder. */
export async function buildOnce(build: Build): Promise<boolean> {
  const endTurn = await takeTurn(build.folder.replaceAll('/', '-'))
  try {
    return await buildUnlessKept(build)
  } finally {
    endTurn()
  }
}

/** Who starts the product twice at once has it built once: the second one waits, unless the first was killed. */
async function takeTurn(name: string): Promise<() => void> {
  const turn = `node_modules/.building-${name}`
  for (;;) {
    try {
      writeFileSync(turn, `${process.pid}`, { flag: 'wx' })
      return () => rmSync(turn, { force: true })
    } catch {
      if (isRunning(turn)) await wait(100)
      else rmSync(turn, { force: true })
    }
  }
}

/** Its number may be another program's by now, so that no turn lasts for ever. */
function isRunning(turn: string): boolean {
  try {
    const isNew = Date.now() - statSync(turn).mtimeMs < LONGEST_BUILD_MS
    return isNew && process.kill(Number(readFileSync(turn, 'utf8')), 0)
  } catch {
    return false
  }
}

async function buildUnlessKept({ name, folder, sources, settings, command }: Build): Promise<boolean> {
  const note = join(folder, '.made-from')
  const files = sources.flatMap(filesIn).map((file) => [file, readFileSync(file, 'base64')])
  const madeFrom = createHash('sha256').update(JSON.stringify({ files, settings })).digest('hex')
  if (existsSync(note) && readFileSync(note, 'utf8') === madeFrom) return true
  rmSync(note, { force: true })
  console.log(`Building ${name}…`)
  const [program = '', ...args] = command
  // A process of its own: the loader that runs this script would also rewrite the build tool's modules.
  const build = spawn(program, args, {
    stdio: ['ignore', 'ignore', 'inherit'],
    env: { ...process.env, ...settings },
    shell: process.platform === 'win32',
  })
  const [status] = await once(build, 'exit')
  if (status === 0) writeFileSync(note, madeFrom)
  return status === 0
}

function filesIn(path: string): string[] {
  if (!statSync(path).isDirectory()) return [path]
  const entries = readdirSync(path, { withFileTypes: true })
  return entries.flatMap((entry) => {
    const inside = join(path, entry.name)
    if (entry.isDirectory()) return filesIn(inside)
    return /\.test\.tsx?$/.test(entry.name) ? [] : [inside]
  })
}
