import { AnimatePresence } from 'motion/react'
import { useState } from 'react'
import { tv } from 'tailwind-variants'
import type { CardContext } from '../tide/card-context'
import { getCardAnchorPosition } from './card-anchor-position'
import { useCardLinger } from './use-card-linger'
import type { useWidgetNotifications } from './use-widget-notifications'
import { WidgetCard } from './widget-card'

/** A point, from which the card hangs away from the edge. */
const anchorVariants = tv({
  base: [
    'wp-card-anchor pointer-events-none absolute flex size-0',
    'transition-[top,right,bottom,left] duration-250',
  ],
  variants: {
    edge: {
      left: 'items-center justify-start',
      right: 'items-center justify-end',
      bottom: 'items-end justify-center',
    },
  },
})

type WidgetCardAnchorProps = ReturnType<typeof useWidgetNotifications> & { context: CardContext }

/**
 * The card makes way for the sheet, and for the open stack unless the clinician is at the card. One that has to be seen
 * stays beside the stack: whoever has started a session with the pill may leave the pointer there.
 */
export function WidgetCardAnchor({
  notification,
  dismiss,
  openApp,
  runAction,
  context,
}: WidgetCardAnchorProps) {
  const { edge, mode, isOpen, isSheetOpen } = context
  const [isHovered, setIsHovered] = useState(false)
  const mustBeSeen = notification?.lingerMs === null
  const isVisible = notification !== null && !isSheetOpen && (!isOpen || isHovered || mustBeSeen)
  if (isHovered && !isVisible) setIsHovered(false)
  useCardLinger(notification, isVisible, dismiss)
  return (
    <div className={anchorVariants({ edge })} style={getCardAnchorPosition(edge, mode, isOpen)}>
      <AnimatePresence>
        {isVisible && (
          <WidgetCard
            card={notification}
            origin={edge}
            isHovered={isHovered}
            onHoverChange={setIsHovered}
            onOpen={() => openApp(notification.id)}
            onAct={() => runAction(notification.id)}
            onClose={() => dismiss(notification.id, 'user')}
          />
        )}
      </AnimatePresence>
    </div>
  )
}
