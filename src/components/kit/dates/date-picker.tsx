/*
 * Joins a text field and a calendar in a popover around one `value` owned by the parent. Typing
 * goes through `useTypedDate`, which holds the text and says when there is something to report;
 * picking a day turns it into an ISO date directly. Both ways end in `report`, the one place that
 * calls `onChange`. The calendar's selection is read back from `value`, so it follows what was
 * typed.
 */
import { addYears } from 'date-fns'
import { useState, type ComponentProps, type KeyboardEvent } from 'react'
import { cn } from 'tailwind-variants'
import { t } from '@/i18n'
import { parseIsoDate, toIsoDate } from '@/i18n/dates'
import { Calendar, type CalendarProps } from './calendar'
import { DATE_TEXT_MAX_LENGTH } from './date-typing'
import { useTypedDate } from './use-typed-date'
import { IconButton } from '../actions/icon-button'
import { Icons } from '../foundations/icons'
import { Input } from '../forms/input'
import { Popover } from '../overlays/popover'

/**
 * The props left out here are set by the picker itself. Of the rest, a placeholder or `inputMode`
 * from the caller wins, while `maxLength` is overruled.
 */
type DatePickerProps = Omit<
  ComponentProps<typeof Input>,
  'value' | 'defaultValue' | 'onChange' | 'onBlur' | 'onKeyDown' | 'disabled' | 'left' | 'right' | 'type'
> & {
  /** "yyyy-MM-dd", or empty; while the field holds no complete date, the text as typed. */
  value: string
  onChange: (value: string) => void
  onBlur?: () => void
  isDisabled?: boolean
  isInvalid?: boolean
  /**
   * If given, the picker sets no last month for the dropdowns.
   */
  disabledDays?: CalendarProps['disabled']
  weekStartsOn?: 0 | 1
  /**
   * `dropdown` also hides the arrows and, without `disabledDays`, extends the list of years.
   */
  captionLayout?: CalendarProps['captionLayout']
  align?: ComponentProps<typeof Popover.Content>['align']
}

/**
 * In 2024 the list would run to 2029.
 */
const YEARS_AHEAD = 5

/** By itself a list of years ends with this one, so that nobody could pick a day of next month in December. */
const latestMonth = () => addYears(new Date(), YEARS_AHEAD)

/** A date typed as month/day/year, or picked from a calendar. */
export function DatePicker({
  value,
  onChange,
  onBlur,
  isDisabled = false,
  isInvalid,
  disabledDays,
  weekStartsOn,
  captionLayout,
  align = 'end',
  containerClassName,
  ...inputProps
}: DatePickerProps) {
  // Leaving an unchanged field or picking the chosen day again therefore stays silent.
  const report = (date: string) => {
    if (date !== value) onChange(date)
  }
  const typed = useTypedDate(value, report)
  const [isOpen, setIsOpen] = useState(false)
  // `value` may be half a date or an impossible one. Then no day is selected, and the calendar
  // opens at the current month.
  const selectedDay = parseIsoDate(value) ?? undefined
  return (
    <Popover.Root open={isOpen} onOpenChange={setIsOpen}>
      <Popover.Anchor data-slot="date-picker" className={cn('w-full', containerClassName)}>
        <Input
          inputMode="numeric"
          placeholder={t('form.datePicker.placeholder')}
          {...inputProps}
          maxLength={DATE_TEXT_MAX_LENGTH}
          value={typed.text}
          disabled={isDisabled}
          aria-invalid={isInvalid ?? inputProps['aria-invalid']}
          onChange={typed.change}
          onBlur={() => {
            // Tidying comes first, so a last `onChange` reaches the parent before its `onBlur`,
            // where it may want to validate.
            typed.tidy()
            onBlur?.()
          }}
          onKeyDown={(event: KeyboardEvent) => {
            // Enter doesn't take the focus from the field, so the blur handler can't be relied on
            // to finish the text.
            if (event.key === 'Enter') typed.submit()
          }}
          right={
            <Popover.Trigger asChild>
              <IconButton
                size="sm"
                icon={<Icons.Calendar />}
                aria-label={t('form.datePicker.openCalendar')}
                disabled={isDisabled}
              />
            </Popover.Trigger>
          }
        />
      </Popover.Anchor>
      <Popover.Content
        align={align}
        aria-label={t('form.datePicker.openCalendar')}
        className="w-auto p-0"
        onOpenAutoFocus={(event) => {
          // Radix would focus the first control in the popover. That is prevented only if a day
          // did take the focus; otherwise its default still puts the keyboard inside.
          if (event.currentTarget instanceof HTMLElement && focusDay(event.currentTarget))
            event.preventDefault()
        }}
      >
        <Calendar
          mode="single"
          required
          selected={selectedDay}
          defaultMonth={selectedDay}
          disabled={disabledDays}
          weekStartsOn={weekStartsOn}
          captionLayout={captionLayout}
          hideNavigation={captionLayout === 'dropdown'}
          endMonth={captionLayout === 'dropdown' && !disabledDays ? latestMonth() : undefined}
          onSelect={(day) => {
            // `required` keeps a second click on the chosen day from clearing it, so there is a
            // day here each time.
            report(toIsoDate(day))
            setIsOpen(false)
          }}
        />
      </Popover.Content>
    </Popover.Root>
  )
}

/** The chosen day, else today: the one day that Tab reaches. */
function focusDay(calendar: HTMLElement) {
  // `tabindex="0"` tells the one reachable day from the others, which carry -1. `data-day` comes
  // from the calendar's day button and keeps other controls out.
  const day = calendar.querySelector<HTMLElement>('[data-day][tabindex="0"]')
  day?.focus()
  return day !== null
}
