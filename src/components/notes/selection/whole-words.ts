const isBlank = (sign: string | undefined) => sign === undefined || /\s/.test(sign)

/** The words that a stretch of text touches, without the blanks around them. Empty when it touches none. */
export function wholeWords(text: string, start: number, end: number): string {
  // Blanks come off first: through them the words beside would count, too.
  while (start < end && isBlank(text[start])) start += 1
  while (end > start && isBlank(text[end - 1])) end -= 1
  if (start === end) return ''
  while (!isBlank(text[start - 1])) start -= 1
  while (!isBlank(text[end])) end += 1
  return text.slice(start, end)
}
