import { useEffect, useEffectEvent, useRef } from 'react'
import { useWatch, type UseFormReturn } from 'react-hook-form'
import { notPastDateSchema } from '@/config/forms/date-fields'
import type { ScheduleVisitForm } from '@/services/visits'
import { isSameSlot, type CalendarSlot } from './slot'

type Calendar = {
  slot: CalendarSlot
  onSlotChange: (slot: CalendarSlot) => void
  onTitleChange: (title: string) => void
}

const SLOT_FIELDS = ['date', 'time', 'duration'] as const

/** A slot picked on the calendar moves the form, and what is typed in the form moves the slot and names it. */
export function useCalendarInStep(
  { control, formState, setValue }: UseFormReturn<ScheduleVisitForm, unknown, ScheduleVisitForm>,
  { slot, onSlotChange, onTitleChange }: Calendar,
) {
  const [date, time, duration, title] = useWatch({ control, name: [...SLOT_FIELDS, 'name'] })
  const openedDate = useRef(slot.date)
  // What both sides have last agreed on: neither answers its own echo.
  const agreed = useRef(slot)

  const followCalendar = useEffectEvent((picked: CalendarSlot) => {
    if (isSameSlot(picked, agreed.current)) return
    agreed.current = picked
    for (const name of SLOT_FIELDS) setValue(name, picked[name], { shouldValidate: formState.isSubmitted })
  })
  useEffect(() => followCalendar(slot), [slot])

  const moveSlot = useEffectEvent((typed: CalendarSlot) => {
    if (isSameSlot(typed, agreed.current)) return
    if (!notPastDateSchema(openedDate.current).safeParse(typed.date).success) return
    agreed.current = typed
    onSlotChange(typed)
  })
  useEffect(() => moveSlot({ date, time, duration }), [date, time, duration])

  const nameSlot = useEffectEvent(onTitleChange)
  useEffect(() => nameSlot(title), [title])
}
