const SMALL = (
  'zero one two three four five six seven eight nine ten eleven twelve thirteen fourteen fifteen sixteen ' +
  'seventeen eighteen nineteen'
).split(' ')
const TENS = 'twenty thirty forty fifty sixty seventy eighty ninety'.split(' ')

const WORD = `(?:${[...SMALL, ...TENS, 'hundred', 'thousand'].join('|')})`
const SPOKEN_NUMBER = new RegExp(`\\b${WORD}(?:[ -](?:and )?${WORD})*\\b`, 'gi')
const UNIT = '(?:milligrams?|mg|micrograms?|grams?|milliliters?|ml|units?|percent|degrees?|point)'
/** Also "ten" in "from ten to twenty milligrams". */
const MEASURED = new RegExp(`^(?: (?:to|or) (?:\\d+|${WORD}(?:[ -]${WORD})*))? ${UNIT}\\b`, 'i')
const SMALLEST_IN_DIGITS = 13

/** "five hundred milligrams" is 500 mg, "one forty over ninety" 140/90. Small numbers without a unit stay words. */
export function withDigits(text: string): string {
  const digits = text.replaceAll(SPOKEN_NUMBER, (spoken: string, offset: number) => {
    const words = spoken.toLowerCase().split(/[ -](?:and )?/)
    const [before, after] = [text.slice(0, offset), text.slice(offset + spoken.length)]
    if (before.endsWith(' over ') || after.startsWith(' over ')) return String(pressureOf(words) ?? spoken)
    const value = valueOf(words)
    return value !== undefined && (value >= SMALLEST_IN_DIGITS || MEASURED.test(after))
      ? String(value)
      : spoken
  })
  return digits
    .replaceAll(/(\d) ?milligrams?\b/gi, '$1 mg')
    .replaceAll(/(\d) ?micrograms?\b/gi, '$1 µg')
    .replaceAll(/(\d) percent\b/gi, '$1%')
    .replaceAll(/(\d) point (\d)/gi, '$1.$2')
    .replaceAll(/\b(\d{2,3}) over (\d{2,3})\b/g, '$1/$2')
}

// Words that are no one number, such as "four five six", have no value: a dose is never guessed.
type Value = number | undefined

function belowHundred([first = 'zero', second, ...more]: string[]): Value {
  if (more.length > 0) return undefined
  const tens = TENS.indexOf(first)
  if (tens === -1) return second || !SMALL.includes(first) ? undefined : SMALL.indexOf(first)
  const ones = second ? SMALL.indexOf(second) : 0
  return ones >= 0 && ones < 10 ? (tens + 2) * 10 + ones : undefined
}

const valueOf = (words: string[]): Value =>
  split(words, 'thousand', 1000, (some) => split(some, 'hundred', 100, belowHundred))

/** "hundred" alone is one hundred. */
function split(words: string[], word: string, size: number, read: (words: string[]) => Value): Value {
  const place = words.indexOf(word)
  if (place === -1) return read(words)
  const count = place === 0 ? 1 : read(words.slice(0, place))
  const rest = read(words.slice(place + 1))
  return count === undefined || rest === undefined ? undefined : count * size + rest
}

/** Of a blood pressure people leave out the hundred: "one forty". */
function pressureOf(words: string[]): Value {
  const [first = '', ...rest] = words
  const tens = belowHundred(rest) ?? 0
  return (
    valueOf(words) ??
    (tens >= 10 && ['one', 'two'].includes(first) ? SMALL.indexOf(first) * 100 + tens : undefined)
  )
}
