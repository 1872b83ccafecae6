import type { StoredPatient } from '../../patient/stored.ts'
import type { StoredVisit } from '../../visit/stored.ts'
import { historyFacts } from '../facts/history.ts'
import { readingsOf } from '../facts/readings.ts'
import { noteOf, sessionFacts, sessionName } from '../facts/sessions.ts'
import type { Block, Row } from '../message.ts'
import type { Answer } from './answer.ts'
import { timelineOf } from './patient/session-replies.ts'
import type { Question } from './question.ts'

type Records = Question & { patient?: StoredPatient; sessions: StoredVisit[] }
type Drawn = { block: Block; text: string }

const MOST_ROWS = 8

/** One block of each kind, always from what the records hold: `#chart`, `#table` and so on. */
export const BLOCKS: Record<string, (records: Records, answer: Answer) => Drawn> = {
  chart({ world, patient, sessions }) {
    const readings = patient && readingsOf(world, patient)
    if (readings) {
      const { source, ...props } = readings
      const text = `These are the ${props.data.length} days in "${source.label}".`
      return { block: { type: 'Chart', props: { kind: 'line', ...props } }, text }
    }
    const data = perMonth(sessions)
    const series = [{ key: 'sessions', label: 'Sessions' }]
    const props = { kind: 'bar', title: 'Sessions a month', x_key: 'month', series, data } as const
    return { block: { type: 'Chart', props }, text: `${sessions.length} sessions in ${data.length} months.` }
  },

  table({ world, sessions, timezone }) {
    const day = new Intl.DateTimeFormat('en-CA', { timeZone: timezone })
    const rows = sessions.slice(0, MOST_ROWS).map((visit) => ({
      date: day.format(new Date(visit.start_date)),
      session: sessionName(visit),
      minutes: Math.round(visit.duration / 60),
      note: noteOf(world, visit) !== undefined,
    }))
    const columns = [
      { key: 'date', label: 'Date' },
      { key: 'session', label: 'Session' },
      { key: 'minutes', label: 'Minutes' },
      { key: 'note', label: 'Note written' },
    ]
    const props = { title: 'Latest sessions', columns, rows }
    return {
      block: { type: 'Table', props },
      text: `The latest ${rows.length} of ${sessions.length} sessions.`,
    }
  },

  stats({ sessions }) {
    const minutes = Math.round(sessions.reduce((sum, { duration }) => sum + duration, 0) / 60)
    const stats = [
      { label: 'Sessions', value: sessions.length },
      { label: 'Recorded', value: `${minutes} min` },
      { label: 'On average', value: `${Math.round(minutes / Math.max(1, sessions.length))} min` },
    ]
    return { block: { type: 'StatGroup', props: { stats } }, text: 'Counted over all finished sessions.' }
  },

  timeline({ world, sessions }, answer) {
    const shown = sessions.slice(0, MOST_ROWS)
    const facts = shown.map((visit) => sessionFacts(world, visit))
    return { block: timelineOf(shown, facts, answer), text: `The latest ${shown.length} sessions in order.` }
  },

  checklist({ world, sessions }, answer) {
    const latest = sessions.find((visit) => sessionFacts(world, visit).length > 0)
    const facts = latest ? sessionFacts(world, latest) : []
    const planned = facts.filter(({ heading }) => /plan|next|follow/i.test(heading))
    const items = (planned.length > 0 ? planned : facts.slice(0, 3)).map(({ text }) => ({
      text,
      checked: false,
    }))
    if (items.length === 0) items.push({ text: 'Hold a first session', checked: false })
    const [first] = planned
    const text = first
      ? `All of it comes from the latest note. First on the list: ${answer.cite(first)}`
      : 'There is no plan in a note yet.'
    return { block: { type: 'Checklist', props: { title: 'Agreed last time', items } }, text }
  },

  callout({ patient, sessions }, answer) {
    const allergies = patient ? historyFacts(patient, 'allergies') : []
    if (!patient || allergies.length === 0) {
      const props = {
        tone: 'info',
        title: 'Sessions',
        body: `${sessions.length} finished sessions so far.`,
      } as const
      return { block: { type: 'Callout', props }, text: 'There is nothing to warn about.' }
    }
    const body = allergies.map(({ text }) => text).join('; ')
    const props = { tone: 'danger', title: `${patient.first_name} has allergies`, body } as const
    return { block: { type: 'Callout', props }, text: allergies.map((fact) => answer.cite(fact)).join('; ') }
  },
}

function perMonth(sessions: StoredVisit[]): Row[] {
  const counts = new Map<string, number>()
  for (const { start_date } of sessions.toReversed()) {
    const month = start_date.slice(0, 7)
    counts.set(month, (counts.get(month) ?? 0) + 1)
  }
  return [...counts].map(([month, count]) => ({ month, sessions: count }))
}
