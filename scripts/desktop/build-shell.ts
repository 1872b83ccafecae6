import { builtinModules } from 'node:module'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { build, type Rolldown } from 'vite'

const ROOT = fileURLToPath(new URL('../..', import.meta.url))

/** Everything but the platform itself, so that the application brings no folder of packages. */
const PROVIDED = ['electron', ...builtinModules, /^node:/]

/** Compiles the shell and the bridge script into the folder that the application starts from. */
export async function buildShell(folder: string): Promise<void> {
  // What is loaded later stands beside the entry, so that a module finds its neighbours by its own folder.
  await bundle(folder, 'desktop/main.ts', { entryFileNames: 'main.js', chunkFileNames: '[name]-[hash].js' })
  // The platform loads the bridge script into each page by itself, and knows no other form there.
  await bundle(folder, 'desktop/bridge-script.ts', { entryFileNames: 'bridge-script.cjs', format: 'cjs' })
}

/** `sources` are entries by name, or one alone. */
export async function bundle(
  folder: string,
  sources: string | Record<string, string>,
  output: Rolldown.OutputOptions,
): Promise<void> {
  await build({
    configFile: false,
    logLevel: 'warn',
    root: ROOT,
    publicDir: false,
    resolve: { alias: { '@desktop': join(ROOT, 'desktop/shared') } },
    ssr: { noExternal: true },
    build: {
      ssr: true,
      outDir: folder,
      emptyOutDir: output.format !== 'cjs',
      target: 'node20',
      rolldownOptions: { cwd: ROOT, input: sources, external: PROVIDED, output },
    },
  })
}
