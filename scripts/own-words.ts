import { readdirSync, readFileSync } from 'node:fs'

/**
 * What our own code writes into errors, the console and addresses. Reports may repeat these words, and no others:
 * nobody has to list them, and nobody who is treated here stands in the source.
 */
export function ownWords(folder: URL) {
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' })
  const sources = files
    .filter((file) => /\.tsx?$/.test(file) && !/\.test\.|testing|i18n/.test(file))
    .map((file) => readFileSync(new URL(file.replaceAll('\\', '/'), folder), 'utf8'))
  const usage = readFileSync(new URL('config/analytics/properties.ts', folder), 'utf8')
  return {
    texts: unique(sources.flatMap(textsIn)),
    pathWords: unique(sources.flatMap(pathWordsIn)),
    usageProperties: unique([...usage.matchAll(PROPERTY)].map(([, name = '']) => name)),
  }
}

const PROPERTY = /(?:^ *|[{;] )([a-z_]+)\??: /gm

const SAID = /\b(?:\w*Error|super|reportMessage|console\.\w+)\(\s*(?:'([^'\n]+)'|`([^`]+)`)/g
const FILLED_IN = /\$\{[^}]*\}/g
/** Numbers that tell why something failed stay readable. */
const STATUS = /\$\{[\w.]*(?:status|code)\}/g

const textsIn = (source: string) =>
  [...source.matchAll(SAID)].map(([, plain, template = '']) =>
    plain ? plain.replaceAll("\\'", "'") : template.replace(STATUS, '%d').replace(FILLED_IN, '%s'),
  )

const ADDRESS = /(?<!from |import\(?)'(?!\.|@\/)([^'\s]*\/[^'\s]*)'|`([^`\s]*\/[^`\s]*)`/g
const PATH_WORD = /^(?:[a-z]+(?:-[a-z]+)*|\(\w+\)|[_$]\w+)$/

const pathWordsIn = (source: string) =>
  [...source.matchAll(ADDRESS)]
    .flatMap(([, plain, template = '']) => (plain ?? template.replace(FILLED_IN, '%')).split(/[/?#]/))
    .filter((word) => PATH_WORD.test(word))

const unique = (words: string[]) => [...new Set(words)].toSorted()
