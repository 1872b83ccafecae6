/*
 * Reads running totals of processor time through the inspector, so a caller takes two readings and
 * subtracts them. The second figure sums all renderer processes of the browser, which is why a
 * measured page needs a browser of its own.
 */
import type { Page } from '@playwright/test'

/** Seconds since the page was opened. */
export interface ProcessorTime {
  mainThread: number
  allThreads: number
}

/** From what the browser's inspector answers. */
export const toProcessorTime = (
  metrics: readonly { name: string; value: number }[],
  processes: readonly { type: string; cpuTime: number }[],
): ProcessorTime => ({
  mainThread: metrics.find(({ name }) => name === 'TaskDuration')?.value ?? Number.NaN,
  allThreads: processes
    .filter(({ type }) => type === 'renderer')
    .reduce((sum, { cpuTime }) => sum + cpuTime, 0),
})

export async function readProcessorTime(page: Page) {
  const ofPage = await page.context().newCDPSession(page)
  const ofBrowser = await page.context().browser()?.newBrowserCDPSession()
  // With thread ticks, time in which the thread was not running is left out.
  await ofPage.send('Performance.enable', { timeDomain: 'threadTicks' })
  return async () => {
    const { metrics } = await ofPage.send('Performance.getMetrics')
    const processes = (await ofBrowser?.send('SystemInfo.getProcessInfo'))?.processInfo ?? []
    return toProcessorTime(metrics, processes)
  }
}
