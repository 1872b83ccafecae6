import type { Ref } from 'react'
import { cn } from 'tailwind-variants'
import type { CalendarSlot } from '@/components/schedule/slot'
import { COMPACT_BLOCK_MINUTES, formatSlotRange, timeToMinutes, toPercent } from './day-minutes'
import { getEventTitle } from './describe-member'
import { blockTextVariants, LINE } from './entry-block'

type DraftBlockProps = { slot: CalendarSlot; title: string; ref: Ref<HTMLDivElement> }

/** The session as it is being scheduled. */
export function DraftBlock({ slot, title, ref }: DraftBlockProps) {
  const start = timeToMinutes(slot.time)
  return (
    <div
      ref={ref}
      data-slot="calendar-draft"
      className="ph-no-capture pointer-events-none absolute inset-x-px z-10 flex items-center overflow-hidden rounded-sm bg-brand-background px-1.5 text-xs text-brand-foreground shadow-md"
      style={{ top: `${toPercent(start)}%`, height: `${toPercent(slot.duration)}%` }}
    >
      <span className={blockTextVariants({ isCompact: slot.duration < COMPACT_BLOCK_MINUTES })}>
        <span className={cn(LINE, 'font-semibold')}>{getEventTitle({ title })}</span>
        <span className={LINE}>{formatSlotRange(start, slot.duration)}</span>
      </span>
    </div>
  )
}
