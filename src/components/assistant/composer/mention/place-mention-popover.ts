import { MENTION_POPOVER_GAP, mentionPopoverPosition } from './mention-popover-position'

const LOWEST_PX = 120
const HIGHEST_PX = 320

/** Puts the list above the "@". Near the top of the page it gets lower, so that its first lines stay in sight. */
export function placeMentionPopover(panel: HTMLElement | null, caret: DOMRect | null) {
  const position = mentionPopoverPosition(caret, panel?.offsetParent?.getBoundingClientRect())
  if (!panel || !position || !caret) return
  const room = caret.top - topInSight(panel) - 2 * MENTION_POPOVER_GAP
  Object.assign(panel.style, {
    left: `${position.left}px`,
    top: `${position.top - MENTION_POPOVER_GAP}px`,
    bottom: 'auto',
    marginBottom: '0',
    transform: 'translateY(-100%)',
    maxHeight: `${Math.min(Math.max(room, LOWEST_PX), HIGHEST_PX)}px`,
  })
}

/** Where the scrolling parts of the page around an element begin. */
function topInSight({ parentElement: parent }: Element): number {
  if (!parent) return 0
  const isClipping = getComputedStyle(parent).overflowY !== 'visible'
  return Math.max(isClipping ? parent.getBoundingClientRect().top : 0, topInSight(parent))
}
