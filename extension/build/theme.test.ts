/*
 * Holds the extension's shared stylesheet to the web application's colours. Both files are parsed
 * with regular expressions that rely on their formatting, namely where a rule starts on its line
 * and the single space after a property's colon.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'

const read = (path: string) => readFileSync(new URL(path, import.meta.url), 'utf8')

/** Every custom property of one rule, with references followed to their values. */
function tokensOf(css: string, rules: RegExp, inherited: Record<string, string> = {}) {
  const found = [...css.matchAll(rules)].flatMap(([, body = '']) => [
    ...body.matchAll(/--([\w-]+): ([^;]+);/g),
  ])
  const tokens = {
    ...inherited,
    ...Object.fromEntries(found.map(([, name = '', value = '']) => [name, value])),
  }
  // Follows a value only when the whole of it is one reference, so a reference inside a longer
  // expression stays as text.
  const resolve = (value: string): string => {
    const name = /^var\(--([\w-]+)\)$/.exec(value)?.[1]
    return name ? resolve(tokens[name] ?? '') : value
  }
  return Object.fromEntries(Object.entries(tokens).map(([name, value]) => [name, resolve(value)]))
}

test('popup and card have the colours of the web application, light and dark', () => {
  const theme = read('../../src/components/kit/foundations/theme.css')
  const extension = read('../src/shared/theme.css')
  const light = tokensOf(theme, /^:root \{([^}]*)\}/gm)
  // Passing the light tokens in gives a value to names that the dark rule does not declare.
  const dark = tokensOf(theme, /^\.dark \{([^}]*)\}/gm, light)
  const ownLight = tokensOf(extension, /^:host \{([^}]*)\}/gm)
  const ownDark = tokensOf(extension, /^ {2}:host \{([^}]*)\}/gm, ownLight)

  const names = Object.keys(ownLight)
  // A name that the application lacks reads 'undefined' here and fails the comparison.
  const pick = (tokens: Record<string, string>) => names.map((name) => `${name}: ${tokens[name]}`)
  expect(pick(ownLight)).toEqual(pick(light))
  expect(pick(ownDark)).toEqual(pick(dark))
})
