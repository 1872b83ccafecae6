import type { Page } from '@playwright/test'

/** Seconds of processor time since the page was opened: of its main thread, and of all its threads. */
export async function readProcessorTime(page: Page) {
  const ofPage = await page.context().newCDPSession(page)
  const ofBrowser = await page.context().browser()?.newBrowserCDPSession()
  await ofPage.send('Performance.enable', { timeDomain: 'threadTicks' })
  return async () => {
    const { metrics } = await ofPage.send('Performance.getMetrics')
    const processes = (await ofBrowser?.send('SystemInfo.getProcessInfo'))?.processInfo ?? []
    return {
      mainThread: metrics.find(({ name }) => name === 'TaskDuration')?.value ?? Number.NaN,
      allThreads: processes
        .filter(({ type }) => type === 'renderer')
        .reduce((sum, { cpuTime }) => sum + cpuTime, 0),
    }
  }
}
