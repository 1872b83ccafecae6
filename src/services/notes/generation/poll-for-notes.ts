import { rereadVisit } from './reread-visit'

const POLL_INTERVAL_MS = 5_000

type PollOutcome = 'found' | 'exhausted' | 'cancelled'

/** Whether the visit now has more notes than it had. */
export async function hasNewNotes(visitId: number, before = 0): Promise<boolean> {
  const visit = await rereadVisit(visitId)
  return visit !== undefined && visit.notes.length > before
}

/** Looks for a note that may have been stored although nobody said so. One search at a time. */
export function createNotePoll(visitId: number) {
  let search = new AbortController()
  return {
    cancel: () => search.abort(),
    async start(attempts: number, before = 0): Promise<PollOutcome> {
      search.abort()
      search = new AbortController()
      const { signal } = search
      for (let attempt = 0; attempt < attempts; attempt += 1) {
        await pause(POLL_INTERVAL_MS, signal)
        const isFound = !signal.aborted && (await hasNewNotes(visitId, before))
        if (signal.aborted) return 'cancelled'
        if (isFound) return 'found'
      }
      return 'exhausted'
    },
  }
}

export type NotePoll = ReturnType<typeof createNotePoll>

const pause = (ms: number, signal: AbortSignal) =>
  new Promise<void>((resolve) => {
    const timer = setTimeout(resolve, ms)
    signal.addEventListener('abort', () => {
      clearTimeout(timer)
      resolve()
    })
  })
