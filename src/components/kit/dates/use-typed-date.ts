import { useState, type ChangeEvent } from 'react'
import { isoToUsDate } from '@/i18n/dates'
import { normalizeDateText, typeDate } from './date-typing'

/** The text of a date field while somebody types in it. */
export function useTypedDate(value: string, onChange: (value: string) => void) {
  const [text, setText] = useState(() => isoToUsDate(value))
  const [seenValue, setSeenValue] = useState(value)

  if (value !== seenValue) {
    setSeenValue(value)
    setText(isoToUsDate(value))
  }

  const change = ({ target: field }: ChangeEvent<HTMLInputElement>) => {
    const rawText = field.value
    const caret = field.selectionStart ?? rawText.length
    const typed = typeDate(rawText, caret)
    setText(typed.text)
    if (typed.caret !== undefined) {
      // Not in the next frame: the next key may be faster.
      field.value = typed.text
      field.setSelectionRange(typed.caret, typed.caret)
    }
    if (typed.value === undefined) return
    // The value that comes back from typing must not rewrite the text under a caret that stands in the middle.
    if (caret < rawText.length) setSeenValue(typed.value)
    onChange(typed.value)
  }

  /** Once the field is left, the date is written out in full. */
  const tidy = () => {
    const newValue = normalizeDateText(text)
    setText(isoToUsDate(newValue))
    onChange(newValue)
  }

  return { text, change, tidy, submit: () => onChange(normalizeDateText(text)) }
}
