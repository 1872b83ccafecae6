/*
 * Plans a handful of visits around the world's present time, then passes the same practice on to
 * three builders that add the special, transcribed and ordinary ones. Two local helpers turn
 * relative times into start and end.
 */
import type { PracticePart } from '../practice.ts'
import { dayAt, minutesFromNow } from '../times.ts'
import { ordinaryVisits } from './ordinary-visits.ts'
import { plan } from './recorded-visit.ts'
import { specialVisits } from './special-visits.ts'
import { transcriptionVisits } from './transcription-visits.ts'

/** Planned visits, one of every unusual kind, and a long past of ordinary ones. */
export const visits: PracticePart = (practice) => {
  const { world } = practice
  const at = (minutes: number, length = 30) => ({
    start_date: minutesFromNow(world, minutes),
    end_date: minutesFromNow(world, minutes + length),
  })
  const onDay = (days: number, from: string, to: string) => ({
    start_date: dayAt(world, days, from),
    end_date: dayAt(world, days, to),
  })

  // The `live` seed looks this visit up as 101 and turns it into a running recording, so the
  // number has to stay.
  plan(practice, 101, 1, {
    name: 'Blood pressure follow-up',
    visit_type: 'telehealth',
    prep_notes:
      'Lisinopril went from 10 to 20 mg three weeks ago.\nAsk for the home readings, and about dizziness.',
    ...at(10),
  })
  // Begun 20 minutes ago and, with the default length of 30, due to end 10 minutes from now.
  plan(practice, 102, 2, { name: 'Control de diabetes', ...at(-20) })
  plan(practice, 103, null, { ...onDay(1, '11:00', '11:30') })
  const group = { name: 'Diabetes group', participant_mode: 'group' } as const
  plan(practice, 104, null, { ...group, ...onDay(7, '16:00', '17:00') })
  specialVisits(practice)
  transcriptionVisits(practice)
  ordinaryVisits(practice)
}
