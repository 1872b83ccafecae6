/*
 * Reads the theme's stylesheet as text and computes contrast ratios from its custom properties,
 * once for light and once for dark. Tokens are looked up by name, so renaming one in the
 * stylesheet makes the tests throw until the lists here follow.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'

const css = readFileSync(new URL('./theme.css', import.meta.url), 'utf8')

/** The custom properties of every rule with this selector. */
function variables(selector: string) {
  // The selector goes into a regular expression, so its dot must come escaped. A rule counts only
  // if it starts its line and has no nested braces.
  const rules = css.matchAll(new RegExp(`^${selector} \\{([^}]*)\\}`, 'gm'))
  return [...rules].flatMap(([, body = '']) =>
    [...body.matchAll(/--([\w-]+): ([^;]+);/g)].map(([, name = '', value = '']) => [name, value] as const),
  )
}

const light = new Map(variables(':root'))
/**
 * Later entries win: the dark theme is the light one with its own values laid over it.
 */
const dark = new Map([...light, ...variables('\\.dark')])

function luminance(theme: Map<string, string>, name: string): number {
  const value = theme.get(name)
  if (!value) throw new Error(`The theme has no --${name}`)
  // A value that is just `var(--other)` is followed within the same theme, so a token defined once
  // can still resolve differently in dark.
  const reference = /^var\(--([\w-]+)\)$/.exec(value)?.[1]
  if (reference) return luminance(theme, reference)
  // Expects `#rrggbb`: the pairs of digits start at 1, 3 and 5.
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map((start) => {
    const channel = parseInt(value.slice(start, start + 2), 16) / 255
    return channel <= 0.04045 ? channel / 12.92 : ((channel + 0.055) / 1.055) ** 2.4
  })
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue
}

function contrast(theme: Map<string, string>, text: string, surface: string) {
  // Sorting makes the order of the arguments irrelevant. White and black give (1 + 0.05) / (0 +
  // 0.05) = 21.
  const [dim = 0, bright = 0] = [luminance(theme, text), luminance(theme, surface)].toSorted((a, b) => a - b)
  return (bright + 0.05) / (dim + 0.05)
}

const TONES = ['brand', 'danger', 'success', 'warning']
const SURFACES = ['base-background', 'base-background-hover', 'base-background-muted', 'disable-background']
const SOFT_SURFACES = TONES.map((tone) => `${tone}-background-subtle`)

const PAIRS = [
  ...['base-foreground', 'base-foreground-muted', 'base-foreground-placeholder'].map(
    (text) => [text, [...SURFACES, ...SOFT_SURFACES]] as const,
  ),
  ['base-foreground', ['base-border']],
  ['base-foreground-subtle', ['base-background-subtle', 'base-background-subtle-hover']],
  ...TONES.flatMap((tone) => [
    [`${tone}-foreground`, [`${tone}-background`, `${tone}-background-hover`]] as const,
    [
      `${tone}-foreground-subtle`,
      [...SURFACES, `${tone}-background-subtle`, `${tone}-background-subtle-hover`],
    ] as const,
  ]),
] as const

test.each([
  ['light', light],
  ['dark', dark],
])('what is highlighted stands out in the %s theme', (_, theme) => {
  expect(contrast(theme, 'base-background-hover', 'base-background')).toBeGreaterThan(1.15)
  expect(contrast(theme, 'brand-background-subtle-hover', 'brand-background-subtle')).toBeGreaterThan(1.15)
})

test.each([
  ['light', light],
  ['dark', dark],
])('text on every surface it is meant for has a contrast of 4.5 to 1 in the %s theme', (_, theme) => {
  // Collects the failing pairs first, so one run reports them together with their ratios.
  const tooWeak = PAIRS.flatMap(([text, surfaces]) =>
    surfaces
      .map((surface) => ({ text, surface, contrast: contrast(theme, text, surface) }))
      .filter((pair) => pair.contrast < 4.5),
  )
  expect(tooWeak).toEqual([])
})
