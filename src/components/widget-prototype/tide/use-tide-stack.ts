import { useTideDock } from '../dock/use-tide-dock'
import { getPillMode } from './pill-mode'
import { tideClicks } from './tide-clicks'
import type { TideStackProps } from './tide-stack-props'
import { useSheetAnchor } from './use-sheet-anchor'
import { useTideHover } from './use-tide-hover'
import { useTideLabel } from './use-tide-label'

export type Tide = ReturnType<typeof useTideStack>

/** What the stack shows, and what its clicks do. */
export function useTideStack(props: TideStackProps) {
  const { session, prepNotes, isPrepOpen } = props
  const hover = useTideHover()
  const labels = useTideLabel()
  const dock = useTideDock(hover.settle)
  const anchor = useSheetAnchor(dock.edge)

  const mode = getPillMode(props)
  const isLive = session.status !== 'idle'
  if (hover.pinned === 'endConfirmation' && !isLive) hover.settle()

  const hasPrep = isLive && prepNotes !== ''
  const isPrepShown = hasPrep && isPrepOpen && hover.pinned === null
  const sheet = hover.pinned ?? (isPrepShown ? 'prepNotes' : null)
  const isOpen = hover.isOpen && !dock.isDragging

  const clicks = tideClicks({ props, mode, sheet, hover, labels, dock, anchor })

  return {
    ...props,
    clicks,
    dock,
    hasPrep,
    hover,
    isOpen,
    labels,
    mode,
    sheet,
    sheetAnchor: anchor.position,
    stackRef: anchor.stackRef,
    visibleLabel: isOpen && sheet === null ? labels.active : null,
  }
}
