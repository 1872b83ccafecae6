const HEADING_PREFIX = '## '

const ENTITIES: [RegExp, string][] = [
  [/&nbsp;/gi, ' '],
  [/&amp;/gi, '&'],
  [/&lt;/gi, '<'],
  [/&gt;/gi, '>'],
  [/&#39;|&apos;/gi, "'"],
  [/&quot;/gi, '"'],
]

/** The HTML of a note while it arrives, cut anywhere, as the text that other notes arrive in. */
export function previewTextFromHtml(html: string): string {
  const text = html
    .replace(/<[^>]*$/, '')
    .replaceAll(/<h[1-6](?:\s[^>]*)?>/gi, HEADING_PREFIX)
    .replaceAll(/<\/(?:h[1-6]|p|div|tr|li)\s*>/gi, '\n')
    .replaceAll(/<li(?:\s[^>]*)?>/gi, '- ')
    .replaceAll(/<br\s*\/?>/gi, '\n')
    .replaceAll(/<[^>]*>/g, '')
  return ENTITIES.reduce((decoded, [entity, sign]) => decoded.replaceAll(entity, sign), text)
}

const BLOCK_END = /(?<=<\/(?:h[1-6]|p|div|tr|li)\s*>)/i

/** Parts of which only the last one still changes. */
export const previewParts = (arrived: string, isHtml: boolean) => arrived.split(isHtml ? BLOCK_END : '\n')

export interface PreviewLine {
  text: string
  isHeading: boolean
}

/** Without the blank ones. */
export const previewLines = (part: string, isHtml: boolean): PreviewLine[] =>
  (isHtml ? previewTextFromHtml(part) : part)
    .split('\n')
    .map((line) => line.trim())
    .filter(Boolean)
    .map((line) =>
      line.startsWith(HEADING_PREFIX)
        ? { isHeading: true, text: line.slice(HEADING_PREFIX.length) }
        : { isHeading: false, text: line },
    )

const TAIL_STEP = 200

/** The newest words of a line, by their place in it, and all that stands before them. */
export function splitTail(text: string) {
  const steps = Math.floor(text.length / TAIL_STEP) - 1
  const start = steps > 0 ? text.lastIndexOf(' ', steps * TAIL_STEP) + 1 : 0
  const words = Array.from(text.slice(start).matchAll(/\S+\s*/g))
  return {
    settled: text.slice(0, start),
    newest: words.map(({ 0: word, index }) => ({ word, place: start + index })),
  }
}
