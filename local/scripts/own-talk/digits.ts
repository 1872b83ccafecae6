const SMALL = (
  'zero one two three four five six seven eight nine ten eleven twelve thirteen fourteen fifteen sixteen ' +
  'seventeen eighteen nineteen'
).split(' ')
const TENS = 'twenty thirty forty fifty sixty seventy eighty ninety'.split(' ')

const WORD = [...SMALL, ...TENS, 'hundred', 'thousand'].join('|')
const SPOKEN_NUMBER = new RegExp(`\\b(?:${WORD})(?:[ -](?:and )?(?:${WORD}))*\\b`, 'gi')
const UNIT = 'over|milligrams?|mg|micrograms?|grams?|milliliters?|ml|units?|percent|degrees?|point'
/** Also "ten" in "from ten to twenty milligrams". */
const MEASURED = new RegExp(`^(?: (?:to|or) (?:\\d+|(?:${WORD})(?:[ -](?:${WORD}))*))? (?:${UNIT})\\b`, 'i')

/** "five hundred milligrams" is 500 mg, "one forty over ninety" 140/90. Small numbers without a unit stay words. */
export function withDigits(text: string): string {
  const digits = text.replaceAll(SPOKEN_NUMBER, (words: string, offset: number) => {
    const value = valueOf(words.toLowerCase().split(/[ -](?:and )?/))
    const isMeasured =
      MEASURED.test(text.slice(offset + words.length)) || text.slice(0, offset).endsWith(' over ')
    return value > 12 || isMeasured ? String(value) : words
  })
  return digits
    .replaceAll(/(\d) ?milligrams?\b/gi, '$1 mg')
    .replaceAll(/(\d) ?micrograms?\b/gi, '$1 µg')
    .replaceAll(/(\d) percent\b/gi, '$1%')
    .replaceAll(/(\d) point (\d)/gi, '$1.$2')
    .replaceAll(/\b(\d{2,3}) over (\d{2,3})\b/g, '$1/$2')
}

/** Also as people say it in short: "one forty" is 140. */
function valueOf(words: string[]): number {
  let whole = 0
  let value = 0
  for (const word of words) {
    const small = SMALL.indexOf(word)
    const tens = TENS.indexOf(word)
    if (word === 'thousand') [whole, value] = [(whole + value) * 1000, 0]
    else if (word === 'hundred') value *= 100
    else if (tens !== -1) value = (value > 0 && value < 10 ? value * 100 : value) + (tens + 2) * 10
    else value += small
  }
  return whole + value
}
