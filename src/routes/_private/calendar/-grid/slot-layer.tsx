import { useState, type PointerEvent } from 'react'
import { overlayButtonVariants } from '@/components/kit/actions/card-button'
import type { CalendarSlot } from '@/components/schedule/slot'
import { t } from '@/i18n'
import { currentTimeOfDay, formatDayHeading } from '@/i18n/dates'
import { DEFAULT_SESSION_DURATION } from '@/services/visits'
import { formatSlotRange, minutesToTime, slotDurationBetween, snapToSlot, toPercent } from './day-minutes'

type SlotLayerProps = {
  /** The day of the column, `yyyy-MM-dd`. */
  date: string
  /** Where the picked slot of this day begins. */
  pickedMinute: number | null
  onPick: (slot: CalendarSlot) => void
}

type Pointer = { pressed: number | null; hovered: number | null }
const AWAY: Pointer = { pressed: null, hovered: null }

/** The free space of a day: a click picks half an hour, a drag as much as it covers. */
export function SlotLayer({ date, pickedMinute, onPick }: SlotLayerProps) {
  const [{ pressed, hovered }, setPointer] = useState(AWAY)
  const hintStart = pressed ?? hovered

  const follow = (event: PointerEvent) => {
    const minute = minuteAt(event)
    if (minute !== hovered) setPointer({ pressed, hovered: minute })
  }

  return (
    <>
      <button
        type="button"
        data-calendar-slot-layer
        aria-label={t('visits.calendar.newSessionOn', { date: formatDayHeading(date) })}
        className={overlayButtonVariants({ className: 'cursor-default select-none' })}
        onPointerDown={(event) => {
          const minute = minuteAt(event)
          if (event.button === 0) setPointer({ pressed: minute, hovered: minute })
        }}
        onPointerMove={follow}
        onPointerLeave={() => setPointer(AWAY)}
        onClick={(event) => {
          // The keyboard clicks without a place.
          const clicked = event.detail === 0 ? null : minuteAt(event)
          const start = pressed ?? clicked
          setPointer((pointer) => ({ ...pointer, pressed: null }))
          onPick({
            date,
            time: start === null ? currentTimeOfDay() : minutesToTime(start),
            duration: durationOf(start, clicked),
          })
        }}
      />
      {hintStart !== null && hintStart !== pickedMinute && (
        <SlotHint start={hintStart} duration={durationOf(pressed, hovered)} />
      )}
    </>
  )
}

const durationOf = (start: number | null, end: number | null) =>
  start === null || end === null ? DEFAULT_SESSION_DURATION : slotDurationBetween(start, end)

function minuteAt({ clientY, currentTarget }: { clientY: number; currentTarget: Element }) {
  const { top, height } = currentTarget.getBoundingClientRect()
  return snapToSlot((clientY - top) / height)
}

const SlotHint = ({ start, duration }: { start: number; duration: number }) => (
  <div
    aria-hidden
    className="pointer-events-none absolute inset-x-px overflow-hidden rounded-sm border border-dashed border-brand-ring bg-brand-background-muted px-1.5 text-xs text-brand-foreground-subtle"
    style={{ top: `${toPercent(start)}%`, height: `${toPercent(duration)}%` }}
  >
    {formatSlotRange(start, duration)}
  </div>
)
