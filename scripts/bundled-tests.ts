import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, relative, resolve } from 'node:path'
import { build, type Plugin } from 'vite'

const FOLDER = 'node_modules/.bundled-tests'

/**
 * Component tests that run once get their modules in a few large files, as the product does: a frame for each file of
 * tests that loads a thousand single modules was half of all their work. `vi.mock` finds no module to replace there.
 */
export function bundledTests(setupFiles: string[]): Plugin {
  let bundling: Promise<unknown> | undefined
  return {
    name: 'bundled-tests',
    config: () => ({ publicDir: FOLDER, optimizeDeps: { noDiscovery: true } }),
    // Not before: a run of the rules alone gives this project up when it has read its name.
    async configResolved() {
      await (bundling ??= bundle(setupFiles))
    },
    async configureServer({ config, environments, middlewares }) {
      // The test runner asks for each file under an address that changes.
      middlewares.use((request, response, next) => {
        const { pathname, searchParams } = new URL(`http://localhost/${request.url?.replace(/^\/+/, '')}`)
        if (!searchParams.has('browserv')) return next()
        const file = relative(config.root, decodeURIComponent(pathname))
        response.setHeader('Content-Type', 'text/javascript')
        response.end(`import ${JSON.stringify(`/${file}.js`)}`)
      })
      // It looks among the server's modules for where in the sources a fault stands.
      const { moduleGraph } = environments.client
      for (const name of readdirSync(FOLDER, { recursive: true, encoding: 'utf8' })) {
        if (!name.endsWith('.js.map')) continue
        const module = await moduleGraph.ensureEntryFromUrl(`/${name.slice(0, -'.map'.length)}`)
        moduleGraph.updateModuleTransformResult(module, {
          code: '',
          get map() {
            return JSON.parse(readFileSync(join(FOLDER, name), 'utf8'))
          },
        })
      }
    },
  }
}

async function bundle(setupFiles: string[]) {
  const files = ['src', 'extension/src'].flatMap((folder) =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' })
      .filter((name) => name.endsWith('.test.tsx'))
      .map((name) => join(folder, name)),
  )
  await build({
    logLevel: 'error',
    plugins: [styles()],
    build: {
      outDir: FOLDER,
      minify: false,
      sourcemap: true,
      modulePreload: false,
      reportCompressedSize: false,
      rolldownOptions: {
        input: Object.fromEntries([...setupFiles, ...files].map((file) => [file, resolve(file)])),
        external: /^vitest(\/|$)/,
        output: {
          entryFileNames: '[name].js',
          sanitizeFileName: false,
          sourcemapPathTransform: (source, map) => resolve(dirname(map), source),
          paths: (id) => `/@id/${id === 'vitest/browser' ? '__x00__' : ''}${id}`,
        },
      },
    },
  })
}

/** A page would link to its styles; a test has no page, so that they come with its modules. */
function styles(): Plugin {
  const MARK = '\0styles:'
  return {
    name: 'styles-of-tests',
    enforce: 'pre',
    async resolveId(id, importer) {
      if (!id.endsWith('.css') || importer?.startsWith(MARK)) return
      const file = await this.resolve(id, importer, { skipSelf: true })
      return file && `${MARK}${file.id}.js`
    },
    load(id) {
      if (!id.startsWith(MARK)) return
      const file = id.slice(MARK.length, -'.js'.length)
      return `import styles from ${JSON.stringify(`${file}?inline`)}
        document.head.append(Object.assign(document.createElement('style'), { textContent: styles }))`
    },
  }
}
