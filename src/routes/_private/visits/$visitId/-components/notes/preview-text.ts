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
  return ENTITIES.reduce((decoded, [entity, sign]) => decoded.replaceAll(entity, sign), text).replaceAll(
    /\n{3,}/g,
    '\n\n',
  )
}

export interface PreviewLine {
  text: string
  isHeading: boolean
}

export const toPreviewLine = (line: string): PreviewLine =>
  line.startsWith(HEADING_PREFIX)
    ? { isHeading: true, text: line.slice(HEADING_PREFIX.length) }
    : { isHeading: false, text: line }
