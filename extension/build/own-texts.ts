import { basename } from 'node:path'
import type { Plugin } from 'vite'
import { COPY_KEYS } from '../src/shared/copy-keys.ts'

type Texts = { [name: string]: string | Texts }

/** Takes of the web application's texts only those that the extension shows: every call's page loads them, too. */
export function ownTexts(): Plugin {
  return {
    name: 'own-texts',
    enforce: 'pre',
    transform: {
      filter: { id: /\/locales\/en\/\w+\.json$/ },
      handler: (table, path) => JSON.stringify(shownOf(JSON.parse(table), basename(path, '.json'))),
    },
  }
}

function shownOf(texts: Texts, place: string): Texts {
  const isShown = ([name]: [string, unknown]) =>
    COPY_KEYS.some((key) => `${key}.`.startsWith(`${place}.${name}.`))
  return Object.fromEntries(
    Object.entries(texts)
      .filter(isShown)
      .map(([name, text]) => [name, typeof text === 'string' ? text : shownOf(text, `${place}.${name}`)]),
  )
}
