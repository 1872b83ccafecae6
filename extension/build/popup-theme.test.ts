/*
 * Compares the popup's colour tokens with those of the web application by reading both stylesheets
 * as text. References are resolved first, so a token may be written as a plain value in one file
 * and as a reference in the other.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'

const read = (path: string) => readFileSync(new URL(path, import.meta.url), 'utf8')

/** Every custom property of one rule, with references followed to their values. */
function tokensOf(css: string, rules: RegExp, inherited: Record<string, string> = {}) {
  // Blocks that match the same pattern are merged, and a later declaration of a name wins.
  const found = [...css.matchAll(rules)].flatMap(([, body = '']) => [
    ...body.matchAll(/--([\w-]+): ([^;]+);/g),
  ])
  const tokens = {
    ...inherited,
    ...Object.fromEntries(found.map(([, name = '', value = '']) => [name, value])),
  }
  const resolve = (value: string): string => {
    const name = /^var\(--([\w-]+)\)$/.exec(value)?.[1]
    return name ? resolve(tokens[name] ?? '') : value
  }
  return Object.fromEntries(Object.entries(tokens).map(([name, value]) => [name, resolve(value)]))
}

test('the popup has the colours of the web application, light and dark', () => {
  const theme = read('../../src/components/kit/foundations/theme.css')
  const popup = read('../src/popup/popup.css')
  const light = tokensOf(theme, /^:root \{([^}]*)\}/gm)
  const dark = tokensOf(theme, /^\.dark \{([^}]*)\}/gm, light)
  const popupLight = tokensOf(popup, /^:root \{([^}]*)\}/gm)
  // The two leading spaces pick the :root nested inside another block, while the pattern for light
  // demands one at the line's start.
  const popupDark = tokensOf(popup, /^ {2}:root \{([^}]*)\}/gm, popupLight)

  // The popup's own names decide what is compared, so tokens that only the application has are
  // ignored.
  const names = Object.keys(popupLight)
  const pick = (tokens: Record<string, string>) => names.map((name) => `${name}: ${tokens[name]}`)
  expect(pick(popupLight)).toEqual(pick(light))
  expect(pick(popupDark)).toEqual(pick(dark))
})
