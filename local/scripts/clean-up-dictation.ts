export const withoutHesitation = (spoken: string): string =>
  spoken.replaceAll(/(^|\s)(?:um+|uh+|eh+)\b[,.]?(?=\s|$)/gi, '$1')

/** Without "um" and doubled words, with capitals and a full stop. */
export function cleanUpDictation(spoken: string): string {
  const text = withoutHesitation(spoken)
    .replaceAll(/\b(\p{L}+)(?:\s+\1\b)+/giu, '$1')
    .replaceAll(/\s+/g, ' ')
    .trim()
  if (text === '') return ''
  const sentences = text.replaceAll(/(^|[.!?]\s+)(\p{Ll})/gu, (start) => start.toUpperCase())
  return /[.!?]$/.test(sentences) ? sentences : `${sentences}.`
}
