import { useState, type ComponentProps } from 'react'
import { useWatch, type Control, type FieldPath, type FieldValues } from 'react-hook-form'
import { DatePicker } from '@/components/kit/dates/date-picker'
import { TimePicker } from '@/components/kit/dates/time-picker'
import { FormField } from '@/components/kit/forms/form-field'
import { t } from '@/i18n'
import { formatTimeOfDay } from '@/i18n/dates'
import { useWeekStartsOn } from '@/services/users'

/** When a session is. The day and the time also stand in other forms, so these say which field they are. */

type TimeFieldProps<Values extends FieldValues, Output> = {
  control: Control<Values, unknown, Output>
  name: FieldPath<Values>
  isDisabled?: boolean
}

const textOf = (value: unknown) => (typeof value === 'string' ? value : '')

type VisitDateFieldProps<Values extends FieldValues, Output> = TimeFieldProps<Values, Output> & {
  /** The days before today, unless the form says otherwise. */
  disabledDays?: ComponentProps<typeof DatePicker>['disabledDays']
  className?: string
}

export function VisitDateField<Values extends FieldValues, Output>({
  control,
  name,
  disabledDays,
  isDisabled,
  className,
}: VisitDateFieldProps<Values, Output>) {
  const weekStartsOn = useWeekStartsOn()
  const [today] = useState(() => new Date())
  return (
    <FormField control={control} name={name} label={t('newVisit.dateTime.date')} className={className}>
      {(field) => (
        <DatePicker
          {...field}
          size="sm"
          value={textOf(field.value)}
          isDisabled={isDisabled}
          disabledDays={disabledDays ?? { before: today }}
          weekStartsOn={weekStartsOn}
        />
      )}
    </FormField>
  )
}

type VisitStartTimeFieldProps<Values extends FieldValues, Output> = TimeFieldProps<Values, Output> & {
  /** The field with the day of this time. */
  dateName: FieldPath<Values>
}

export function VisitStartTimeField<Values extends FieldValues, Output>({
  control,
  name,
  dateName,
  isDisabled,
}: VisitStartTimeFieldProps<Values, Output>) {
  const day = textOf(useWatch({ control, name: dateName }))
  return (
    <FormField control={control} name={name} label={t('newVisit.dateTime.startTime')}>
      {({ ref, ...field }) => {
        const time = textOf(field.value)
        return (
          <TimePicker
            {...field}
            size="sm"
            className="h-9 max-md:min-h-9"
            triggerRef={ref}
            disabled={isDisabled}
            value={time}
            label={time ? formatTimeOfDay(day, time) : t('newVisit.dateTime.selectTime')}
          />
        )
      }}
    </FormField>
  )
}
