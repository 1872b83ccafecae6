import { RadioGroup } from 'radix-ui'
import { useEffect, useId, useRef, useState, type ComponentProps, type ReactNode, type Ref } from 'react'
import { cn } from 'tailwind-variants'
import { DATE_LOCALE, t } from '@/i18n'
import { Button } from '../actions/button'
import { Icons } from '../foundations/icons'
import { Popover } from '../overlays/popover'
import { twoDigits } from '@/utils/times/duration-text'
import { readTimeOfDay, toTimeOfDay, type ClockTime } from './time-of-day'

type TimePickerProps = Omit<
  ComponentProps<typeof Button>,
  'value' | 'onChange' | 'onBlur' | 'ref' | 'children'
> & {
  /** "HH:mm" on the 24-hour clock. */
  value: string
  onChange: (value: string) => void
  onBlur?: () => void
  /** The time as the button shows it. */
  label: ReactNode
  triggerRef?: Ref<HTMLButtonElement>
}

export function TimePicker({
  value,
  onChange,
  onBlur,
  label,
  triggerRef,
  'aria-required': _isRequired, // has no meaning on a button
  'aria-labelledby': labelId,
  ...buttonProps
}: TimePickerProps) {
  const ownId = useId()
  const id = buttonProps.id ?? ownId
  const [isOpen, setIsOpen] = useState(false)
  return (
    <Popover.Root
      open={isOpen}
      onOpenChange={(open) => {
        setIsOpen(open)
        if (!open) onBlur?.()
      }}
    >
      <Popover.Trigger asChild>
        <Button
          ref={triggerRef}
          variant="secondary"
          PrefixIcon={<Icons.Clock className="text-base-foreground-placeholder" />}
          {...buttonProps}
          id={id}
          // The name of the field, then the time.
          aria-labelledby={labelId && `${labelId} ${id}`}
          className={cn(
            'justify-start text-sm font-normal text-base-foreground print:inline-flex',
            'disabled:bg-disable-background disabled:text-disable-foreground',
            'aria-invalid:border-danger-ring aria-invalid:inset-ring-1 aria-invalid:inset-ring-danger-ring',
            buttonProps.className,
          )}
        >
          {label}
        </Button>
      </Popover.Trigger>
      <Popover.Content
        align="start"
        aria-label={`${t('form.timePicker.hours')}, ${t('form.timePicker.minutes')}`}
        className="w-(--radix-popover-trigger-width) min-w-56 p-0"
      >
        <TimeColumns value={value} onChange={onChange} />
      </Popover.Content>
    </Popover.Root>
  )
}

const DAY_PERIOD = {
  am: DATE_LOCALE.localize.dayPeriod('am', { width: 'abbreviated' }),
  pm: DATE_LOCALE.localize.dayPeriod('pm', { width: 'abbreviated' }),
}

const hours = Array.from({ length: 12 }, (_, index) => option(index + 1))
const minutes = Array.from({ length: 60 }, (_, index) => option(index))
const periods = [
  { value: 'am', label: DAY_PERIOD.am },
  { value: 'pm', label: DAY_PERIOD.pm },
] as const

function option(value: number) {
  return { value, label: twoDigits(value) }
}

function TimeColumns({ value, onChange }: Pick<TimePickerProps, 'value' | 'onChange'>) {
  const time = readTimeOfDay(value)
  const choose = (choice: Partial<ClockTime>) => onChange(toTimeOfDay({ ...time, ...choice }))
  return (
    <div className="grid grid-cols-3 divide-x divide-base-border">
      <TimeColumn
        heading={t('form.timePicker.hours')}
        options={hours}
        current={time.hour}
        onChoose={(hour) => choose({ hour })}
      />
      <TimeColumn
        heading={t('form.timePicker.minutes')}
        options={minutes}
        current={time.minute}
        onChoose={(minute) => choose({ minute })}
      />
      <TimeColumn
        heading={`${DAY_PERIOD.am}/${DAY_PERIOD.pm}`}
        options={periods}
        current={time.period}
        onChoose={(period) => choose({ period })}
      />
    </div>
  )
}

type TimeColumnProps<Value> = {
  heading: string
  options: readonly { value: Value; label: string }[]
  current: Value
  onChoose: (value: Value) => void
}

function TimeColumn<Value extends string | number>({
  heading,
  options,
  current,
  onChoose,
}: TimeColumnProps<Value>) {
  const headingId = useId()
  const list = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const frame = requestAnimationFrame(() => centreChosenOption(list.current))
    return () => cancelAnimationFrame(frame)
  }, [])

  return (
    <div className="flex min-w-0 flex-col">
      <div
        id={headingId}
        className="border-b border-base-border px-2 py-2 text-center text-xs font-medium text-base-foreground-placeholder"
      >
        {heading}
      </div>
      <RadioGroup.Root
        ref={list}
        orientation="vertical"
        aria-labelledby={headingId}
        value={String(current)}
        onValueChange={(chosen) => {
          const choice = options.find((option) => String(option.value) === chosen)
          if (choice) onChoose(choice.value)
        }}
        className="relative flex max-h-60 scrollbar-none flex-col gap-0.5 overflow-y-auto overscroll-contain p-1"
      >
        {options.map((option) => (
          <RadioGroup.Item
            key={option.value}
            value={String(option.value)}
            className="flex h-8 shrink-0 items-center justify-center rounded-sm text-sm tabular-nums focus-ring-inset hover:bg-base-background-hover data-[state=checked]:bg-brand-background data-[state=checked]:font-bold data-[state=checked]:text-brand-foreground"
          >
            {option.label}
          </RadioGroup.Item>
        ))}
      </RadioGroup.Root>
    </div>
  )
}

function centreChosenOption(list: HTMLElement | null) {
  const chosen = list?.querySelector<HTMLElement>('[data-state=checked]')
  if (list && chosen) list.scrollTop = chosen.offsetTop - (list.clientHeight - chosen.offsetHeight) / 2
}
