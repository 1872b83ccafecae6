import { SSF, type CellObject } from '@e965/xlsx'
import { formatDay } from './format-day'
import { LITERALS, sectionsOf, tokensOf } from './format-tokens'

/**
 * What a cell says in its format, as the program that wrote it shows it. The library gives up at many formats, rounds
 * 2.25 to 2.2, and writes 9.995 as "1.0E-2" and 4.9 as "5/1": it is asked for days alone.
 */
export function formatCell(value: CellObject['v'], format: string, date1904 = false): string {
  const sections = sectionsOf(format)
  if (typeof value !== 'number') return formatText(String(value), sections)
  const { code, hasOwnSign } = sectionFor(value, sections)
  const figures = code.replaceAll(LITERALS, '')
  const letters = figures.replaceAll(/general|(?<=s\]?)\.0+/gi, '')
  // No program takes "0 mg" for a format: its "m" is a month.
  if (/[ymdhs]/i.test(letters)) {
    return /[0#?]/.test(letters) ? writePlainly(value) : formatDay(value, code, date1904)
  }
  if (POWER.test(figures)) return writePower(value, code, hasOwnSign)
  return write(value, FRACTION.test(figures) ? writeFraction(value, code) : code, hasOwnSign)
}

/** Whole: Excel shortens the long numbers of samples and persons, other programs don't. */
const writePlainly = (value: number) =>
  Number.isSafeInteger(value) ? String(value) : SSF.format('General', value)

function formatText(text: string, sections: string[]): string {
  const section = sections[3] ?? sections.findLast((code) => code.replaceAll(LITERALS, '').includes('@'))
  if (section === undefined) return text
  return tokensOf(section)
    .map((token) => (token === '@' ? text : literalOf(token)))
    .join('')
}

/** Those after the first are for what is below zero, for zero, and for text, unless they say it themselves. */
function sectionFor(value: number, sections: string[]): { code: string; hasOwnSign: boolean } {
  const numbers = sections.slice(0, 3).filter((code) => !code.replaceAll(LITERALS, '').includes('@'))
  const conditions = numbers.map((code) => /\[(<>|<=|>=|<|>|=)(-?[\d.]+)\]/.exec(code))
  if (conditions.some(Boolean)) {
    const index = conditions.findIndex((condition) => !condition || holds(value, condition))
    const code = numbers[index] ?? 'General'
    return { code, hasOwnSign: /[-−(]"?[0#?]/.test(code.replaceAll(/\[[^\]]*\]|\\/g, '')) }
  }
  if (value < 0 && numbers.length > 1) return { code: numbers[1] ?? '', hasOwnSign: true }
  return { code: numbers[value === 0 && numbers.length > 2 ? 2 : 0] ?? 'General', hasOwnSign: false }
}

function holds(value: number, [, sign = '', limit]: string[]): boolean {
  const difference = value - Number(limit)
  if (difference === 0) return sign.includes('=')
  return sign.includes(difference < 0 ? '<' : '>')
}

function literalOf(token: string): string {
  if (token.startsWith('"')) return token.slice(1, -1)
  if (token.startsWith('\\') && token.length > 1) return token.slice(1)
  if (token.startsWith('_')) return ' '
  if (token.startsWith('*') && token.length > 1) return ''
  // "[$€-407]" is the sign of a currency.
  if (token.startsWith('[')) return /^\[\$([^-\]]*)/.exec(token)?.[1] ?? ''
  return token
}

const isPlace = (token: string | undefined) => token !== undefined && /^[0#?]$/.test(token)

function write(value: number, code: string, hasOwnSign: boolean): string {
  const tokens = tokensOf(code)
  const point = tokens.indexOf('.')
  const places = tokens.flatMap((token, index) => (isPlace(token) ? [index] : []))
  const whole = places.filter((index) => point === -1 || index < point)
  const decimals = places.filter((index) => point !== -1 && index > point)
  const lastWhole = whole.at(-1) ?? -1
  const isGrouped = tokens.some(
    (token, index) => token === ',' && index > (whole[0] ?? Infinity) && index < lastWhole,
  )
  let shown = Math.abs(value)
  for (const [index, token] of tokens.entries()) {
    if (token === '%') shown *= 100
    const isBehind = index > (places.at(-1) ?? Infinity) || (index > lastWhole && index < point)
    if (token === ',' && isBehind) shown /= 1_000
  }
  const [digits = '', fraction = ''] = roundTo(shown, decimals.length).split('.')
  const texts = tokens.map((token) => {
    if (/^general$/i.test(token)) return writePlainly(Math.abs(value))
    return token === ',' || isPlace(token) ? '' : literalOf(token)
  })
  fillWhole(texts, tokens, whole, digits === '0' ? '' : digits, isGrouped)
  fillDecimals(texts, tokens, decimals, fraction)
  if (point !== -1 && decimals.every((index) => !texts[index]?.trim())) texts[point] = ''
  return (value < 0 && !hasOwnSign ? '-' : '') + texts.join('').trim()
}

/** Digits go to their places from the right; what is left over stands before the first one. */
function fillWhole(texts: string[], tokens: string[], places: number[], digits: string, isGrouped: boolean) {
  let left = digits
  for (const [count, index] of places.toReversed().entries()) {
    const isFirst = index === places[0]
    const own = isFirst ? left : left.slice(-1)
    left = left.slice(0, isFirst ? 0 : -1)
    const figure = own || emptyPlace(tokens[index])
    texts[index] = isGrouped ? group(figure, count) : figure
  }
}

/** `count` digits stand behind these. */
const group = (figures: string, count: number) =>
  Array.from(figures, (figure, index) => {
    const behind = count + figures.length - 1 - index
    return behind > 0 && behind % 3 === 0 && /\d/.test(figure) ? `${figure},` : figure
  }).join('')

function fillDecimals(texts: string[], tokens: string[], places: number[], digits: string) {
  let isEnd = true
  for (const [position, index] of [...places.entries()].toReversed()) {
    const figure = digits[position] ?? '0'
    isEnd &&= figure === '0' && tokens[index] !== '0'
    texts[index] = isEnd ? emptyPlace(tokens[index]) : figure
  }
}

const emptyPlace = (token: string | undefined) => (token === '0' ? '0' : token === '?' ? ' ' : '')

/** Programs count with fifteen digits. */
function digitsOf(value: number): { digits: string; power: number } {
  const [digits = '0', power] = value.toExponential(14).split('e')
  return { digits, power: Number(power) }
}

function shift(value: number, places: number): number {
  const { digits, power } = digitsOf(value)
  return Number(`${digits}e${power + places}`)
}

/** As on paper: 2.25 becomes 2.3. */
function roundTo(value: number, decimals: number): string {
  const known = Math.min(decimals, 14 - digitsOf(value).power)
  return shift(Math.round(shift(value, known)), -known).toFixed(Math.max(0, known))
}

const POWER = /E([+-])([0#?]+)/i

/** With three places before the point, "##0.0E+0" knows thousands and millions alone. */
function writePower(value: number, code: string, hasOwnSign: boolean): string {
  const [whole = '', decimals = ''] = code
    .replace(/E[+-].*/is, '')
    .replaceAll(LITERALS, '')
    .split('.')
    .map((places) => places.replaceAll(/[^0#?]/g, ''))
  const step = Math.max(1, whole.length)
  const size = Math.abs(value)
  let power = Math.floor(digitsOf(size).power / step) * step
  if (Number(roundTo(shift(size, -power), decimals.length)) >= 10 ** step) power += step
  const written = code.replace(POWER, (_, sign: string, places: string) => {
    const shownSign = power < 0 ? '-' : sign.replace('-', '')
    return `"E${shownSign}${String(Math.abs(power)).padStart(places.length, '0')}"`
  })
  return write(Math.sign(value) * shift(size, -power), written, hasOwnSign)
}

const FRACTION = /([0#?]+(?:\\? |" ")+)?[0#?]+(?:\\? )?\/(?:\\? )?([\d#?]+)/

/** Writes the nearest one into the format. This may name what the whole is parted into: "# ?/8". */
function writeFraction(value: number, code: string): string {
  const size = Math.abs(value)
  const distance = (parts: number) => Math.abs(Math.round(size * parts) / parts - size)
  return code.replace(FRACTION, (_, whole: string | undefined, places: string) => {
    const most = 10 ** Math.min(3, places.length) - 1
    const parts =
      Number(places) ||
      Array.from({ length: most }, (_, index) => index + 1).reduce((best, next) =>
        distance(next) < distance(best) - 1e-9 ? next : best,
      )
    const count = Math.round(size * parts)
    if (!whole) return `"${count}/${parts}"`
    const rest = count % parts
    const wholes = (count - rest) / parts
    return `"${[wholes || !rest ? wholes : '', rest ? `${rest}/${parts}` : ''].join(' ').trim()}"`
  })
}
