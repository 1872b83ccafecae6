/*
 * Shows a time picker next to a duration select, each with its own state.
 */
import { useState } from 'react'
import { DurationSelect } from '../../dates/duration-select'
import { TimePicker } from '../../dates/time-picker'
import type { GalleryEntry } from '../entries'
import { Row } from '../row'

export const entry: GalleryEntry = {
  name: 'TimePicker and DurationSelect',
  group: 'Forms',
  examples: {
    'When a session starts, and how long it takes': function Example() {
      // The time is a string, the duration a number of minutes. The picker also gets the time as
      // its label, so the label changes with each choice.
      const [time, setTime] = useState('09:30')
      const [minutes, setMinutes] = useState(30)
      return (
        <Row>
          <TimePicker value={time} onChange={setTime} label={time} />
          <DurationSelect value={minutes} onChange={setMinutes} size="md" aria-label="Duration" />
        </Row>
      )
    },
  },
}
