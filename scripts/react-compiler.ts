import { createHash } from 'node:crypto'
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import babel from '@rolldown/plugin-babel'
import { reactCompilerPreset } from '@vitejs/plugin-react'

/** Goes with the packages, which may come with another compiler. */
const KEPT = 'node_modules/.compiled'
/** Every component has markup, every hook is named so. */
const COMPONENT_OR_HOOK = /<\/|\/>|\buse[A-Z\d]/

/**
 * Makes components remember what they have drawn. It takes most of a build, so it runs on several cores, and what it
 * made of a module is kept for the next build, `npm run dev` and the component tests.
 */
export async function reactCompiler() {
  const preset = reactCompilerPreset()
  preset.rolldown.filter = { code: COMPONENT_OR_HOOK }
  const plugin = await babel({ presets: [preset], parallel: true })
  // A development server counts as a watcher, and would leave the other cores' workers running when it closes.
  plugin.closeBundle = plugin.closeWatcher
  const { transform } = plugin
  if (typeof transform !== 'object') return plugin

  // While somebody changes a module, its components forget what they have drawn.
  const compiler = [readFileSync('package-lock.json', 'utf8'), process.env.NODE_ENV === 'development'].join()
  mkdirSync(KEPT, { recursive: true })
  const compile = transform.handler
  transform.handler = async function (code, path, meta) {
    const madeFrom = createHash('sha256').update(compiler).update(path).update(code).digest('hex')
    const file = join(KEPT, `${madeFrom}.json`)
    const kept = readKept(file)
    if (kept) return kept
    const compiled = await compile.call(this, code, path, meta)
    if (compiled) writeFileSync(file, JSON.stringify(compiled))
    return compiled
  }
  return plugin
}

/** Undefined for a module that is new, or only half written because a build was stopped. */
function readKept(file: string): { code: string } | undefined {
  try {
    return JSON.parse(readFileSync(file, 'utf8'))
  } catch {
    return undefined
  }
}
