// Plain JavaScript, because the linter loads it by itself.
// Holds which part of the product may import which, whatever way the path is written.
import { posix, relative, sep } from 'node:path'

const ALIASES = { '@/': 'src/', '@desktop/': 'desktop/shared/' }

/** From the lowest layer to the highest: who imports, what is closed to them, what to do instead. */
const CLOSED_LAYERS = [
  [
    /^src\/(utils|hooks)\//,
    /^src\/(config|services|components|routes|i18n)\b/,
    'Helpers know no domain: take what you need as an argument.',
  ],
  [
    /^src\/(config|i18n)\//,
    /^src\/(services|components|routes)\b/,
    'Config is made first: let the upper layer register a callback.',
  ],
  [
    /^src\/services\//,
    /^src\/(components|routes)\b/,
    'A service never imports a component or a screen: let the upper layer register a callback.',
  ],
  [
    /^src\/components\/kit\//,
    /^src\/(config|services|routes|components\/(?!kit\b))/,
    'The kit knows no product and no backend: take texts and data as properties.',
  ],
  [
    /^src\/components\//,
    /^src\/routes\b/,
    'Shared components stand below the screens: take what you need as a property.',
  ],
  [
    /^extension\/src\//,
    /^src\/(?!services\/browser-extension\/|i18n\/|utils\/)/,
    'The extension shares only its messages, texts and small helpers with the page.',
  ],
]

/** The folder that a relative path must not leave. */
const homeOf = (path) => /^src\/(services|components)\/[^/]+|^[^/]+\/[^/]+/.exec(path)?.[0]

/**
 * @param {string} from the importing file, from the root of the repository
 * @param {string} specifier as it is written there
 * @returns {string | undefined} what to do instead, when the import is not allowed
 */
export function importProblem(from, specifier) {
  const isRelative = specifier.startsWith('.')
  const alias = Object.keys(ALIASES).find((start) => specifier.startsWith(start))
  // The files right in src/ put everything together.
  if (!/^(src|extension)\/.+\//.test(from) || (!isRelative && !alias)) return undefined
  const to = isRelative
    ? posix.join(posix.dirname(from), specifier)
    : ALIASES[alias] + specifier.slice(alias.length)

  const closed = CLOSED_LAYERS.find(([importer, layer]) => importer.test(from) && layer.test(to))
  if (closed) return closed[2]
  if (homeOf(from) !== homeOf(to)) {
    if (isRelative && /^(src|desktop)\//.test(to))
      return 'Write "@/…" or "@desktop/…" for what lies elsewhere.'
    if (!isOpenDoor(to, from))
      return 'Reach another domain through its index.ts, or its records.ts for schemas and rules.'
  }
  const [, owner] = /^(.*\/)-components\//.exec(to) ?? []
  // What stands right in src/routes/ puts the pages together.
  if (owner?.startsWith('src/routes/') && !from.startsWith(owner) && /^src\/routes\/.+\//.test(from)) {
    return 'These pieces belong to another page: move what both need to src/components, or to a folder above both pages.'
  }
  return undefined
}

function isOpenDoor(to, from) {
  if (from.startsWith('extension/')) return true // what it may reach at all, it takes piece by piece
  if (from.startsWith('src/testing/')) return true // a simulated page is put together from its pieces
  const [, inside] = /^src\/services\/[^/]+\/(.+)/.exec(to) ?? []
  const isFixtureOfTest = /-fixtures?$/.test(inside) && /\.test\.tsx?$/.test(from)
  return !inside || inside === 'records' || isFixtureOfTest
}

function create(context) {
  const from = relative(context.cwd, context.filename).replaceAll(sep, '/')
  const check = ({ source }) => {
    const message = typeof source?.value === 'string' && importProblem(from, source.value)
    if (message) context.report({ node: source, message })
  }
  return {
    ImportDeclaration: check,
    ImportExpression: check,
    ExportAllDeclaration: check,
    ExportNamedDeclaration: check,
  }
}

export default { meta: { name: 'halvend' }, rules: { 'import-directions': { create } } }
