import { SSF, type CellObject } from '@e965/xlsx'

/**
 * What a cell says in its format, as the program that wrote it shows it. The library gives up at many formats, rounds
 * 2.25 to 2.2, and writes a "$" where "[$-409]" names a language: it is asked for days, fractions and powers alone.
 */
export function formatCell(value: CellObject['v'], format: string, date1904 = false): string {
  const sections = partsOf(format, SECTIONS)
  if (typeof value !== 'number') return formatText(String(value), sections)
  const section = sectionFor(value, sections)
  if (!section) return ''
  const { code, hasOwnSign } = section
  const figures = code.replaceAll(LITERALS, '')
  if (/[ymdhs]/i.test(figures.replace(/general/i, ''))) return formatDay(value, format, date1904)
  if (/E[+-]|\/\s*[\d#?]/i.test(figures)) return formatByLibrary(value, code)
  return write(value, code, hasOwnSign)
}

/** Quoted, escaped, and what only keeps room or fills it. Brackets name colours, languages and conditions. */
const LITERAL = String.raw`"[^"]*"|[\\_*].|\[(?![hms]+\])[^\]]*\]`
const LITERALS = new RegExp(LITERAL, 'gsi')
const SECTIONS = new RegExp(`(?:${LITERAL}|[^;])+|(?<=;|^)(?=;|$)`, 'gsi')

const partsOf = (format: string, parts: RegExp): string[] => format.match(parts) ?? []

function formatText(text: string, sections: string[]): string {
  const section = sections[3] ?? sections.findLast((code) => code.replaceAll(LITERALS, '').includes('@'))
  if (section === undefined) return text
  return tokensOf(section)
    .map((token) => (token === '@' ? text : literalOf(token)))
    .join('')
}

/** Those after the first are for what is below zero, for zero, and for text, unless they say it themselves. */
function sectionFor(value: number, sections: string[]): { code: string; hasOwnSign: boolean } | undefined {
  const numbers = sections
    .slice(0, 3)
    .filter((code, index) => index === 0 || !code.replaceAll(LITERALS, '').includes('@'))
  const conditions = numbers.map((code) => /\[(<>|<=|>=|<|>|=)(-?[\d.]+)\]/.exec(code))
  if (conditions.some(Boolean)) {
    const index = conditions.findIndex((condition) => !condition || holds(value, condition))
    return { code: numbers[index] ?? 'General', hasOwnSign: false }
  }
  if (value < 0 && numbers.length > 1) return { code: numbers[1] ?? '', hasOwnSign: true }
  return { code: numbers[value === 0 && numbers.length > 2 ? 2 : 0] ?? 'General', hasOwnSign: false }
}

function holds(value: number, [, sign = '', limit]: string[]): boolean {
  const difference = value - Number(limit)
  if (difference === 0) return sign.includes('=')
  return sign.includes(difference < 0 ? '<' : '>')
}

const TOKENS = new RegExp(`${LITERAL}|general|.`, 'gsi')
const tokensOf = (code: string) => partsOf(code, TOKENS)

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
    if (token === ',' && index > lastWhole && places.length > 0) shown /= 1_000
  }
  const [digits = '', fraction = ''] = roundTo(shown, decimals.length).split('.')
  const texts = tokens.map((token) => {
    if (/^(general|@)$/i.test(token)) return SSF.format('General', Math.abs(value))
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

/** As on paper: 2.25 becomes 2.3. Programs count with fifteen digits. */
function roundTo(value: number, decimals: number): string {
  const [digits = '0', power = '0'] = Number(value.toPrecision(15)).toString().split('e')
  const rounded = Math.round(Number(`${digits}e${Number(power) + decimals}`))
  return Number.isSafeInteger(rounded)
    ? Number(`${rounded}e${-decimals}`).toFixed(decimals)
    : value.toFixed(decimals)
}

/** The usual form of a day is another one on each computer: "2/1/26" is the first of February in some. */
const LOCAL_DAY = /^(?:\[\$-[^\]]*\])?m\/d\/yy(?=$|[ ;])/i
/** Years of the Islamic and other calendars, which the library counts wrong. */
const OTHER_CALENDAR = /B2|\[\$-(?:[\da-f]{2})?(?!0[019a-c]|00)[\da-f]{2}[\da-f]{4}\]/i

function formatDay(value: number, format: string, date1904: boolean): string {
  // The library doesn't know the dots of "dd.mm.yyyy", and would write the month first.
  const known = format.replaceAll(/(?<=[dmyhs])\.(?!0)/gi, String.raw`\.`)
  const code = OTHER_CALENDAR.test(format) ? 'd mmm yyyy' : known.replace(LOCAL_DAY, 'd mmm yyyy')
  return formatByLibrary(value, code, date1904)
}

function formatByLibrary(value: number, code: string, date1904 = false): string {
  try {
    return SSF.format(code, value, { date1904 })
  } catch {
    return SSF.format('General', value)
  }
}
