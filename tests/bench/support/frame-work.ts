import type { Page } from '@playwright/test'

interface TraceEvent {
  name: string
  /** The process and its thread. */
  pid: number
  tid: number
  /** Microseconds. */
  ts: number
  /** Microseconds in which the thread really worked. */
  tdur?: number
}

interface FrameWork {
  /** Microseconds, as in the trace. */
  start: number
  end: number
  /** What the thread worked, whatever else the machine did. */
  ms: number
}

/** What the page's thread works for each frame. The page marks its frames with `performance.mark('frame')`. */
export async function frameWorkWhile(page: Page, during: () => Promise<unknown>) {
  const browser = page.context().browser()
  await browser?.startTracing(page, { categories: ['toplevel', 'blink.user_timing'] })
  await during()
  const events: TraceEvent[] = JSON.parse(String(await browser?.stopTracing())).traceEvents
  return { events, frames: workBetweenMarks(events) }
}

function workBetweenMarks(events: readonly TraceEvent[]): FrameWork[] {
  const marks = events.filter(({ name }) => name === 'frame').toSorted((a, b) => a.ts - b.ts)
  const tasks = events
    .filter(
      ({ name, pid, tid }) =>
        name === 'ThreadControllerImpl::RunTask' && pid === marks[0]?.pid && tid === marks[0]?.tid,
    )
    .toSorted((a, b) => a.ts - b.ts)
  let next = 0
  return marks.slice(1).map(({ ts: end }, index) => {
    const start = marks[index]?.ts ?? 0
    while ((tasks[next]?.ts ?? Infinity) < start) next += 1
    let work = 0
    for (; (tasks[next]?.ts ?? Infinity) < end; next += 1) work += tasks[next]?.tdur ?? 0
    return { start, end, ms: work / 1_000 }
  })
}
