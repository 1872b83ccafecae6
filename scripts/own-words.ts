import { readdirSync, readFileSync } from 'node:fs'

/**
 * What our own code writes into errors, the console and addresses. Reports may repeat these words, and no others:
 * nobody has to list them, and nobody who is treated here stands in the source.
 */
export function ownWords(folder: URL) {
  const read = (file: string) => readFileSync(new URL(file.replaceAll('\\', '/'), folder), 'utf8')
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter(
    (file) => /\.tsx?$/.test(file) && !/\.test\.|testing|i18n/.test(file),
  )
  const sources = files.map(read)
  const routes = files.filter((file) => /^routes\b.*\broutes\.ts$/.test(file)).map(read)
  return {
    texts: unique(sources.flatMap(textsIn)),
    pathWords: unique(sources.flatMap(pathWordsIn)),
    /** Guests wait for these: they are few. */
    pageWords: unique(routes.flatMap(pathWordsIn)).filter((word) => /^[a-z]/.test(word)),
    usageProperties: propertiesIn(read('config/analytics/properties.ts'), read('config/analytics/events.ts')),
  }
}

const NAME = /(?:^ *|[{;] )([a-z_]+)\??: /gm

const propertiesIn = (usage: string, events: string) =>
  unique([...usage.matchAll(NAME)].map(([, name = '']) => name)).filter(
    (name) => !events.includes(`'${name}'`),
  )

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
