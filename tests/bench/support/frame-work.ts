import type { Page } from '@playwright/test'

interface TraceEvent {
  name: string
  /** The thread. */
  tid: number
  /** Microseconds. */
  ts: number
  /** Microseconds in which the thread really worked. */
  tdur?: number
}

/** What the page's thread worked from one frame to the next, whatever else the machine does. */
export interface FrameWork {
  /** Microseconds. */
  start: number
  end: number
  /** Milliseconds. */
  ms: number
}

/** Runs in the page before its own code: marks every frame. */
const MARK_FRAMES = `
  requestAnimationFrame(function markFrame() {
    performance.mark('frame')
    requestAnimationFrame(markFrame)
  })
`

export const markFrames = (page: Page) => page.addInitScript(MARK_FRAMES)

/** Gives the frames that passed meanwhile, and the page's own marks. */
export async function frameWorkWhile(page: Page, during: () => Promise<unknown>) {
  const browser = page.context().browser()
  await browser?.startTracing(page, { categories: ['toplevel', 'blink.user_timing'] })
  await during()
  const trace = await browser?.stopTracing()
  const events: TraceEvent[] = JSON.parse(String(trace)).traceEvents

  const marks = events.filter(({ name }) => name === 'frame').toSorted((a, b) => a.ts - b.ts)
  const tasks = events
    .filter(({ name, tid }) => name === 'ThreadControllerImpl::RunTask' && tid === marks[0]?.tid)
    .toSorted((a, b) => a.ts - b.ts)
  let next = 0
  const frames = marks.slice(1).map(({ ts: end }, index): FrameWork => {
    const start = marks[index]?.ts ?? 0
    let work = 0
    for (; next < tasks.length && (tasks[next]?.ts ?? end) < end; next += 1) {
      if ((tasks[next]?.ts ?? 0) >= start) work += tasks[next]?.tdur ?? 0
    }
    return { start, end, ms: work / 1_000 }
  })
  return { frames, markedAt: (mark: string) => events.find(({ name }) => name === mark)?.ts ?? Number.NaN }
}

export function summarizeFrames(frames: readonly FrameWork[]) {
  const work = frames.map(({ ms }) => ms)
  return { longest: Math.max(...work), mean: work.reduce((sum, ms) => sum + ms, 0) / work.length }
}
