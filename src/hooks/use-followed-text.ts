import { useLayoutEffect, useRef, useState } from 'react'
import { compareTokens } from '@/utils/diff-words'

/**
 * For a text area whose text another device may change while somebody types in it. React would write it whole, and the
 * next letters would go to its end. So only the lines that differ are written, and the cursor stays at its word.
 */
export function useFollowedText(text: string) {
  const ref = useRef<HTMLTextAreaElement>(null)
  const [defaultValue] = useState(text)
  useLayoutEffect(() => {
    if (ref.current && ref.current.value !== text) showLines(ref.current, text)
  })
  return { ref, defaultValue }
}

/** Each break stands by itself: a last line that gets one is still the line where the cursor is. */
const linesOf = (text: string) => text.split(/(\n)/).filter(Boolean)

function showLines(field: HTMLTextAreaElement, next: string) {
  let at = 0
  for (const { type, text } of compareTokens(linesOf(field.value), linesOf(next))) {
    if (type === 'deleted') field.setRangeText('', at, at + text.length, 'preserve')
    if (type === 'inserted') field.setRangeText(text, at, at, 'preserve')
    if (type !== 'deleted') at += text.length
  }
}
