import { lettersOf } from './missing-gaps'
import { parseHtml } from './parse-html'
import { keepWhiteSpace } from './white-space'

type Field = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement

const FIELDS = 'input:not([type="checkbox" i], [type="radio" i]), select, textarea'
/** Stands for a field where texts are compared. */
const FIELD = '\uFFFC'
const MOST_LINES_IN_FIELD = 50
/** Long forms without words could be read in too many ways. */
const MOST_TRIES = 100_000

/**
 * Copied HTML with the words of its pictures and fields. It says only what a form began with, and all that could be
 * chosen there: what stood in the fields is in the plain text. And the arrow beside a value may be a picture, "high".
 */
export function withShownValues(html: string, plainText: string): string {
  if (!/<(?:img|input|select|textarea)\b/i.test(html)) return html
  const body = parseHtml(html)
  for (const image of body.querySelectorAll('img')) {
    if (image.alt && plainText.includes(image.alt)) image.replaceWith(` ${image.alt} `)
  }
  const fields = [...body.querySelectorAll<Field>(FIELDS)]
  const places = fields.map((field) => {
    const place = body.ownerDocument.createTextNode(FIELD)
    field.replaceWith(place)
    return place
  })
  const texts = lettersOf(body.textContent ?? '').split(FIELD)
  const values = valuesBetween(texts, plainText.split('\n').filter(lettersOf), fields)
  for (const [index, place] of places.entries()) {
    const value = values?.[index]
    place.data = value && !isOnlyHint(value, fields[index]) ? ` ${value} ` : ' '
    keepWhiteSpace(place)
  }
  return body.innerHTML
}

/** An empty field shows an example: "e.g. 5 mg" is no dose. */
const isOnlyHint = (shown: string, field?: Field) =>
  shown === field?.getAttribute('placeholder')?.trim() && shown !== field.value

/** Each value has lines of its own among those of the texts around it. None if the texts differ: a figure is not guessed. */
function valuesBetween(texts: string[], lines: string[], fields: Field[]): string[] | null {
  const tried = new Set<string>()
  /** One for each field up to here: where its lines start, how many they are, and how many they may be instead. */
  const taken: { start: number; count: number; others: number[] }[] = []
  let next = lineAfter(texts[0], lines, 0)
  while (tried.size < MOST_TRIES) {
    const field = fields[taken.length]
    if (!field && next === lines.length) {
      return taken.map(({ start, count }) =>
        lines
          .slice(start, start + count)
          .join('\n')
          .trim(),
      )
    }
    const attempt = `${taken.length} ${next}`
    if (field && next !== null && !tried.has(attempt)) {
      tried.add(attempt)
      taken.push({ start: next, count: 0, others: likelyCounts(field) })
    }
    while (taken.at(-1)?.others.length === 0) taken.pop()
    const last = taken.at(-1)
    if (!last) return null
    last.count = last.others.shift() ?? 0
    next = lineAfter(texts[taken.length], lines, last.start + last.count)
  }
  return null
}

/** How many lines a field may have. An empty one leaves no trace in the plain text. */
function likelyCounts(field: Field): number[] {
  if (field instanceof HTMLTextAreaElement) return [...Array(MOST_LINES_IN_FIELD).keys()]
  return field.value ? [1, 0] : [0, 1]
}

/** Where the lines go on after those that make up a text. */
function lineAfter(text = '', lines: string[], first: number): number | null {
  let [line, at] = [first, 0]
  while (at < text.length) {
    const letters = lettersOf(lines[line] ?? '')
    if (!letters || !text.startsWith(letters, at)) return null
    at += letters.length
    line += 1
  }
  return line <= lines.length ? line : null
}
