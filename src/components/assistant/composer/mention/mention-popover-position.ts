export const MENTION_POPOVER_WIDTH = 384
export const MENTION_POPOVER_GAP = 8

type Place = Pick<DOMRect, 'left' | 'top'>

/** Where the list of patients stands within the composer: at the "@", but never past an edge. */
export function mentionPopoverPosition(
  caret: Place | null | undefined,
  composer: (Place & Pick<DOMRect, 'width'>) | null | undefined,
): { left: number; top: number } | null {
  if (!caret || !composer) return null
  const lastLeft = Math.max(0, composer.width - MENTION_POPOVER_WIDTH)
  return {
    left: Math.min(Math.max(0, caret.left - composer.left), lastLeft),
    top: caret.top - composer.top,
  }
}
