import { expect, test } from './fixtures.ts'

/** The browser's events can be sent off from inside, which its types keep quiet about. */
type Dispatchable<Event> = Event & { dispatch?: (windowId: number) => void }

test('the popup that the clinician closes stays closed, until they come back to the call', async ({
  extension,
  openCall,
}) => {
  const { worker, closePopup } = extension
  /** The focus that a popup over it took from the window, or that another program had. */
  const returnFocus = () =>
    worker.evaluate(async () => {
      const focusChanged: Dispatchable<typeof chrome.windows.onFocusChanged> = chrome.windows.onFocusChanged
      const { id = 0 } = await chrome.windows.getLastFocused()
      focusChanged.dispatch?.(id)
    })
  /** Only a focus that moves right after the popup has closed is the popup's doing, however slow the machine is. */
  const setClock = (time: number) => worker.evaluate((time) => void (Date.now = () => time), time)
  const countPopups = () =>
    worker.evaluate(async () => (await chrome.runtime.getContexts({ contextTypes: ['POPUP'] })).length)

  const now = Date.now()
  await openCall('https://meet.google.com/abc-defg-hij')
  await setClock(now)
  await closePopup()
  await returnFocus()
  await new Promise((resolve) => setTimeout(resolve, 500))
  expect(await countPopups()).toBe(0)
  await setClock(now + 1_000)
  await returnFocus()
  await expect.poll(countPopups).toBe(1)
})
