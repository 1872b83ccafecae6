/*
 * Adds a plugin to the product's build that lists how much each package or folder adds to the
 * entry chunk. Modules are minified one by one, their lengths summed by source, and the compressed
 * size shared out in proportion, largest first.
 */
import { gzipSync } from 'node:zlib'
import { defineConfig, mergeConfig, minifySync, type Plugin } from 'vite'
import productConfig from '../../../vite.config.ts'

/** Builds the product, and writes beside it what its first script is made of. */
export default mergeConfig(productConfig, defineConfig({ plugins: [contents()] }))

function contents(): Plugin {
  return {
    name: 'contents',
    generateBundle(_, files) {
      const entry = Object.values(files).find((file) => file.type === 'chunk' && file.isEntry)
      if (entry?.type !== 'chunk') return
      const letters = new Map<string, number>()
      for (const [path, { code }] of Object.entries(entry.modules)) {
        if (!code) continue
        const source = sourceOf(path)
        letters.set(source, (letters.get(source) ?? 0) + minifySync('module.js', code).code.length)
      }
      // With 30,000 of 120,000 letters and a chunk of 40 kB compressed, a source is given 10 kB.
      const all = [...letters.values()].reduce((sum, length) => sum + length, 0)
      // Each gets its share of the compressed whole.
      const kilobytes = [...letters].map(([source, length]): [string, number] => [
        source,
        ((length / all) * gzipSync(entry.code).length) / 1_000,
      ])
      const source = JSON.stringify(kilobytes.toSorted(([, one], [, other]) => other - one))
      this.emitFile({ type: 'asset', fileName: 'contents.json', source })
    },
  }
}

/** The package, or our own folder: `src/services/teams`. */
function sourceOf(path: string): string {
  // The greedy start finds the last node_modules, so a nested package counts as itself.
  const [, packageName] = /.*\/node_modules\/((?:@[^/]+\/)?[^/]+)/.exec(path) ?? []
  // The second level must be a folder: `src/services/x.ts` gives `src/services`.
  const [ownFolder] = /src\/[^/]+(\/[^/]+(?=\/))?/.exec(path) ?? []
  return packageName ?? ownFolder ?? 'the bundler'
}
