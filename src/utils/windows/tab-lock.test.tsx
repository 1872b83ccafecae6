import { expect, test } from 'vitest'
import { heldTabLocks, holdTabLock } from './tab-lock'

test('a page that "Back" brings from memory holds its locks again, until it lets go', async () => {
  const letGo = holdTabLock('typed')
  await expect.poll(heldTabLocks).toContain('typed')
  // Safari ends them like this when the page is left.
  await navigator.locks.request('typed', { steal: true }, () => {})
  expect(await heldTabLocks()).not.toContain('typed')

  dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }))
  await expect.poll(heldTabLocks).toContain('typed')
  letGo()
  await expect.poll(heldTabLocks).not.toContain('typed')
})
