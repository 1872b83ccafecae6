import { useState } from 'react'

/** More files than this are summed up. */
const ATTACHMENT_PILE_THRESHOLD = 3

/** Many files are one chip until somebody wants to see them. */
export function useAttachmentPile(count: number) {
  const [isExpanded, setIsExpanded] = useState(false)
  const isPiled = count > ATTACHMENT_PILE_THRESHOLD
  return {
    isPiled,
    isExpanded,
    showsItems: !isPiled || isExpanded,
    toggle: () => setIsExpanded(!isExpanded),
  }
}
