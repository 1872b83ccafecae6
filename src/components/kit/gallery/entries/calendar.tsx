/*
 * Draws three calendars side by side: a single day with earlier days disabled, a range with week
 * numbers, and one with dropdowns in its caption. Month, today and selection are fixed dates and
 * no select handler is passed, so the pictures don't depend on the clock.
 */
import { Calendar } from '../../dates/calendar'
import type { GalleryEntry } from '../entries'
import { Row } from '../row'

/**
 * Months count from zero in Date, so day(12) is 12 March 2026 at local midnight.
 */
const day = (date: number) => new Date(2026, 2, date)

export const entry: GalleryEntry = {
  name: 'Calendar',
  group: 'Forms',
  examples: {
    'One day, and a range': () => (
      <Row className="items-start">
        <Calendar
          mode="single"
          selected={day(12)}
          defaultMonth={day(1)}
          today={day(9)}
          disabled={{ before: day(5) }}
          className="rounded-lg border border-base-border"
        />
        <Calendar
          mode="range"
          selected={{ from: day(10), to: day(19) }}
          defaultMonth={day(1)}
          today={day(9)}
          showWeekNumber
          className="rounded-lg border border-base-border"
        />
        <Calendar
          mode="single"
          captionLayout="dropdown"
          defaultMonth={day(1)}
          today={day(9)}
          className="rounded-lg border border-base-border"
        />
      </Row>
    ),
  },
}
