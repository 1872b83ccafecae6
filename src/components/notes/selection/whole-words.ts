const isBlank = (sign: string | undefined) => sign === undefined || /\s/.test(sign)

/** The words that a stretch of text touches, without the blanks around them. Empty when it touches none. */
export function wholeWords(text: string, start: number, end: number): string {
  while (!isBlank(text[start - 1])) start -= 1
  while (!isBlank(text[end])) end += 1
  return text.slice(start, end).trim()
}
