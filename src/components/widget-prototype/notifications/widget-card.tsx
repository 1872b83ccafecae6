/*
 * Draws one notification card and reports what the user does to it, keeping no state of its own.
 * The parent mounts it inside AnimatePresence, holds the hover flag and decides on visibility,
 * while the timer that ends the card runs in useCardLinger. The bar at the bottom is a picture of
 * that timer and must start and stop together with it.
 */
import { motion, useIsPresent, useReducedMotion } from 'motion/react'
import { cn } from 'tailwind-variants'
import { Button } from '@/components/kit/actions/button'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons, type Icon } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { CARD_TONES, getCardIcon } from './card-looks'
import type { WidgetCardModel } from './card-model'

const SPRING = { type: 'spring', damping: 32, mass: 0.7, stiffness: 420 } as const
/**
 * Serves as both the start and the end of the animation, so the card shrinks back into the side it
 * grew from.
 */
const AWAY = { scale: 0.6, opacity: 0 }

interface WidgetCardProps {
  card: WidgetCardModel
  /** The side of the pill, from which it grows. */
  origin: 'left' | 'right' | 'bottom'
  /**
   * Also true while focus is inside the card. The parent owns it because a hovered card stays
   * visible beside the open stack.
   */
  isHovered: boolean
  onHoverChange: (isHovered: boolean) => void
  /**
   * The three callbacks below take no id: the parent has already bound them to the card on show.
   */
  onOpen: () => void
  onAct: () => void
  onClose: () => void
}

/** A click anywhere on it opens the application; its buttons lie above that. */
export function WidgetCard({
  card,
  origin,
  isHovered,
  onHoverChange,
  onOpen,
  onAct,
  onClose,
}: WidgetCardProps) {
  const tone = CARD_TONES[card.tone]
  // A card that comes back while it still fades has its whole time again.
  const isPresent = useIsPresent()
  // The outer box has no key tied to the card, so a replacement keeps the box and slides in new
  // content, keyed by card.id. On blur, focus that moves to another element of the card still
  // counts as hovering. Otherwise the close button would vanish as the keyboard reaches it. If
  // focus goes nowhere, relatedTarget is null and the flag falls to false.
  return (
    <motion.div
      role={card.tone === 'critical' ? 'alert' : 'status'}
      className={cn(
        'pointer-events-auto relative w-max max-w-120 shrink-0 rounded-xl border bg-base-background p-4',
        'text-base-foreground shadow-lg',
        tone.border,
      )}
      style={{ transformOrigin: origin }}
      initial={AWAY}
      animate={{ scale: 1, opacity: 1 }}
      exit={AWAY}
      transition={SPRING}
      onPointerEnter={() => onHoverChange(true)}
      onPointerLeave={() => onHoverChange(false)}
      onFocus={() => onHoverChange(true)}
      onBlur={({ currentTarget, relatedTarget }) => onHoverChange(currentTarget.contains(relatedTarget))}
    >
      <motion.div
        key={card.id}
        className="flex items-center gap-3"
        initial={{ x: 8, opacity: 0 }}
        animate={{ x: 0, opacity: 1 }}
      >
        <CardChip icon={getCardIcon(card)} className={tone.chip} />
        <button
          type="button"
          className="ph-no-capture min-w-0 rounded-sm text-left focus-ring after:absolute after:inset-0"
          onClick={onOpen}
        >
          <span className="block truncate text-sm font-semibold">{card.title}</span>
          <span className="block truncate text-xs text-base-foreground-muted">{card.body}</span>
        </button>
        {card.actionLabel !== null && (
          <Button variant="secondary" size="sm" className="relative" onClick={onAct}>
            {card.actionLabel}
          </Button>
        )}
      </motion.div>
      {isHovered && (
        <IconButton
          icon={<Icons.X />}
          size="xs"
          variant="outline"
          className="absolute -top-2 -left-2 rounded-full shadow-sm"
          aria-label={t('common.close')}
          onClick={onClose}
        />
      )}
      {isPresent && card.lingerMs !== null && (
        <DrainBar
          key={`time of ${card.id}`}
          lingerMs={card.lingerMs}
          className={cn(tone.drain, origin === 'right' ? 'origin-right' : 'origin-left')}
        />
      )}
    </motion.div>
  )
}

const CardChip = ({ icon: CardIcon, className }: { icon: Icon; className: string }) => (
  <span aria-hidden className={cn('grid size-8 shrink-0 place-items-center rounded-full', className)}>
    <CardIcon className="size-4" />
  </span>
)

/** How much of the card's time is left. */
function DrainBar({ lingerMs, className }: { lingerMs: number; className: string }) {
  // With reduced motion the bar stays full, though the card still leaves on time.
  const isStill = useReducedMotion()
  // Motion counts in seconds, so a lingerMs of 30000 gives a duration of 30. The easing is linear
  // so that the width matches the share of time left.
  return (
    <div aria-hidden className="pointer-events-none absolute inset-0 overflow-hidden rounded-[inherit]">
      <motion.div
        className={cn('absolute inset-x-0 bottom-0 h-0.5', className)}
        initial={{ scaleX: 1 }}
        animate={{ scaleX: isStill ? 1 : 0 }}
        transition={{ duration: lingerMs / 1000, ease: 'linear' }}
      />
    </div>
  )
}
