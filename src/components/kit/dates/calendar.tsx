/*
 * Wraps `DayPicker` with the kit's classes, icons, buttons and date locale. Callers adjust it on
 * three levels: class names are joined to the kit's part by part, components and formatters
 * replace the kit's one by one, and the other props go straight through. Selection stays with
 * `DayPicker`, which reports it to each day as modifiers; `DayButton` turns these into a look and
 * into keyboard focus.
 */
import { format } from 'date-fns'
import { useEffect, useRef, type ComponentProps } from 'react'
import { DayPicker, type ClassNames, type CustomComponents } from 'react-day-picker'
import { cn, tv } from 'tailwind-variants'
import { DATE_LOCALE } from '@/i18n'
import { Button, buttonVariants } from '../actions/button'
import { Icons } from '../foundations/icons'

export type CalendarProps = ComponentProps<typeof DayPicker>

/**
 * The visible button measures 1.5rem, but the `after` box reaches 0.5rem beyond it on each side,
 * which makes 2.5rem to hit. `relative` ties that box to the button. The disabled look hangs on
 * `aria-disabled`, which `DayPicker` sets on these buttons.
 */
const monthButton = buttonVariants({
  variant: 'tertiary',
  size: 'icon',
  class:
    'relative size-6 self-center after:absolute after:-inset-2 after:content-[""] aria-disabled:pointer-events-none aria-disabled:opacity-50',
})

/** The band behind the days of a range ends with each week; a week number may stand before its first day. */
const rangeCell = 'bg-brand-background-subtle first:rounded-l-md last:rounded-r-md [th+&]:rounded-l-md'

/**
 * `place` stands last so that its colours win: a chosen day that is also today looks chosen. In
 * the middle of a range the button is transparent, so the band drawn by the cell behind it shows
 * through.
 */
const dayVariants = tv({
  base: 'relative size-(--cell-size) min-w-6 text-sm font-normal text-base-foreground tabular-nums hover:no-underline focus-visible:z-10 focus-visible:no-underline disabled:opacity-50',
  variants: {
    isOutside: { true: 'text-base-foreground-placeholder' },
    isToday: { true: 'bg-disable-background font-semibold text-brand-foreground-subtle' },
    place: {
      middle: 'bg-transparent',
      end: 'bg-brand-background font-semibold text-brand-foreground hover:bg-brand-background-hover focus-visible:bg-brand-background-hover',
    },
  },
})

/**
 * With the navigation around the caption, both arrows and the caption are children of the month,
 * hence its three columns and the grid of days spanning all three. The dropdown is a real select
 * laid invisibly over its label: it takes the clicks and the focus, and the box around it shows
 * the focus ring.
 */
const partClassNames: Partial<ClassNames> = {
  months: 'flex flex-col gap-6 md:flex-row',
  month: 'grid grid-cols-[auto_1fr_auto] gap-y-3',
  button_previous: cn(monthButton, 'col-start-1'),
  month_caption: 'col-start-2 flex h-8 items-center justify-center',
  button_next: cn(monthButton, 'col-start-3'),
  caption_label: 'flex items-center gap-1 text-sm font-medium text-base-foreground',
  dropdowns: 'flex items-center justify-center gap-2',
  dropdown_root:
    'relative rounded-md border border-base-border px-2 py-1 outline-2 -outline-offset-1 outline-transparent has-focus-visible:outline-brand-ring [&_svg]:size-3.5 [&_svg]:text-base-foreground-placeholder',
  dropdown:
    'absolute inset-0 w-full cursor-pointer bg-base-background text-base text-base-foreground opacity-0',
  month_grid: 'col-span-3 border-separate border-spacing-x-0 border-spacing-y-0.5',
  weekday: 'h-8 w-(--cell-size) text-xs font-normal text-base-foreground-placeholder',
  day: 'p-0',
  range_start: cn(rangeCell, 'rounded-l-md'),
  range_middle: rangeCell,
  range_end: cn(rangeCell, 'rounded-r-md'),
  hidden: 'invisible',
}

/**
 * The functions are declared further down; that works because function declarations are hoisted.
 */
const parts: Partial<CustomComponents> = { Chevron, DayButton, WeekNumber }

/** A month grid for choosing days. */
export function Calendar({
  captionLayout = 'label',
  navLayout = 'around',
  showOutsideDays = true,
  className,
  classNames,
  components,
  formatters,
  ...props
}: CalendarProps) {
  return (
    <DayPicker
      data-slot="calendar"
      locale={DATE_LOCALE}
      captionLayout={captionLayout}
      navLayout={navLayout}
      showOutsideDays={showOutsideDays}
      className={cn(
        'w-fit bg-base-background p-3 [--cell-size:--spacing(8)] max-md:[--cell-size:--spacing(9)]',
        'in-data-[slot=card-content]:bg-transparent in-data-[slot=popover-content]:bg-transparent',
        className,
      )}
      classNames={{ ...partClassNames, ...mergedParts(classNames) }}
      components={{ ...parts, ...components }}
      formatters={{
        // `LLLL` is the full month name as it stands alone, such as "January", which some
        // languages write differently from the name inside a date.
        formatMonthDropdown: (month) => format(month, 'LLLL', { locale: DATE_LOCALE }),
        ...formatters,
      }}
      {...props}
    />
  )
}

/**
 * Covers only the parts the caller names; the others come from `partClassNames`, over which the
 * result is spread. `{ day: 'font-bold' }` becomes `{ day: 'p-0 font-bold' }`, where a plain
 * spread would lose the `p-0`.
 */
function mergedParts(overrides: Partial<ClassNames> = {}) {
  const ownClassNames: Record<string, string | undefined> = partClassNames
  return Object.fromEntries(
    Object.entries(overrides).map(([part, override]) => [part, cn(ownClassNames[part], override)]),
  )
}

const chevrons = {
  left: Icons.ChevronLeft,
  right: Icons.ChevronRight,
  up: Icons.ChevronUp,
  down: Icons.ChevronDown,
}

/**
 * Passes on nothing but the class, so the icon's size comes from the part classes around it.
 */
function Chevron({ orientation = 'left', className }: ComponentProps<CustomComponents['Chevron']>) {
  const Icon = chevrons[orientation]
  return <Icon className={className} />
}

/**
 * `day` and `modifiers` are taken out because they are objects for this component, not attributes
 * for a button.
 */
function DayButton({ day, modifiers, className, ...props }: ComponentProps<CustomComponents['DayButton']>) {
  const ref = useRef<HTMLButtonElement>(null)
  useEffect(() => {
    // The arrow keys only change which day `DayPicker` regards as focused. The button must take
    // the browser's focus itself, or the keyboard would stay on the old day.
    if (modifiers.focused) ref.current?.focus()
  }, [modifiers.focused])

  const { selected, outside, today, range_start, range_middle, range_end } = modifiers
  // In a range the days are `selected` too, so a single choice is one without any range modifier.
  const isSingle = Boolean(selected) && !range_start && !range_middle && !range_end
  // For a range from the 3rd to the 6th, the 3rd and 6th get the strong look and the 4th and 5th
  // the band. Ends are tested before the middle when `place` is chosen below.
  const isEnd = isSingle || range_start || range_end
  return (
    <Button
      ref={ref}
      variant="tertiary"
      size="icon"
      data-day={day.date.toLocaleDateString()}
      data-selected-single={isSingle}
      data-range-start={Boolean(range_start)}
      data-range-middle={Boolean(range_middle)}
      data-range-end={Boolean(range_end)}
      className={dayVariants({
        isOutside: outside,
        isToday: today,
        place: isEnd ? 'end' : range_middle ? 'middle' : undefined,
        className,
      })}
      {...props}
    />
  )
}

/**
 * `week` is taken out so that the object doesn't land on the `th` as an attribute.
 */
function WeekNumber({ week: _week, children, ...props }: ComponentProps<CustomComponents['WeekNumber']>) {
  return (
    <th {...props}>
      <span className="flex size-6 items-center justify-center text-xs font-normal text-base-foreground-placeholder">
        {children}
      </span>
    </th>
  )
}
