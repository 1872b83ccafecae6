import { maskTypedDate, parseUsDate, toIsoDate } from '@/i18n/dates'

export const DATE_TEXT_MAX_LENGTH = 10

export type TypedDate = {
  text: string
  /** Where the caret belongs when masking moved it. */
  caret?: number
  /** The date to hand on; absent while the date is incomplete or impossible. */
  value?: string
}

/** What the field shows and reports after a change that left the caret at `caret` in `rawText`. */
export function typeDate(rawText: string, caret: number): TypedDate {
  const isAtEnd = caret >= rawText.length
  const text = maskTypedDate(rawText, isAtEnd)
  const isPending = text !== '' && !parseUsDate(text)
  return {
    text,
    ...(!isAtEnd && text !== rawText && { caret: maskTypedDate(rawText.slice(0, caret), false).length }),
    ...(!isPending && { value: normalizeDateText(text) }),
  }
}

/** A complete date as "yyyy-MM-dd"; any other text as it stands, for the form's date rule to judge. */
export function normalizeDateText(text: string): string {
  const date = parseUsDate(text)
  return date ? toIsoDate(date) : text
}
