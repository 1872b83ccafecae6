import type { RecordingInterruption } from '@/services/visits/records'

type Interruptions = readonly RecordingInterruption[]

const startOf = ({ startedAt }: RecordingInterruption) => Date.parse(startedAt)

/** An interruption that began here may have ended elsewhere. */
export function mergeInterruptions(stored: Interruptions, own: Interruptions) {
  const isNews = (each: RecordingInterruption) => {
    const same = own.find((known) => startOf(known) === startOf(each))
    return !same || (same.resumedAt === null && each.resumedAt !== null)
  }
  const news = stored.filter(isNews)
  if (news.length === 0) return own
  const starts = new Set(news.map(startOf))
  return [...news, ...own.filter((each) => !starts.has(startOf(each)))]
    .toSorted((one, other) => startOf(one) - startOf(other))
    .map(endedByNext)
}

/** The recording went on before it could be interrupted again, or on another device. */
const endedByNext = (each: RecordingInterruption, index: number, all: Interruptions) => {
  const next = all[index + 1]
  return next && each.resumedAt === null ? { ...each, resumedAt: next.startedAt } : each
}

/** A backend may write the times in another way. */
export const areSameInterruptions = (some: Interruptions, others: Interruptions) =>
  some.length === others.length &&
  some.every((each, index) => {
    const other = others[index]
    return (
      other && startOf(each) === startOf(other) && (each.resumedAt === null) === (other.resumedAt === null)
    )
  })
