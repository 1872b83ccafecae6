import { expect, test, vi } from 'vitest'
import { connectApp } from '../app/connection'
import { pageIn, stubBrowser } from '../browser-fixture'
import { dropPastAlerts, readActiveAlert } from './alerts'
import { handlePopupRequest } from './popup-requests'

const MINUTE_MS = 60_000

/** A page of whoever is signed in. */
async function openPage(userId: number) {
  const page = pageIn(userId)
  await connectApp(page.port)
  page.say({ type: 'app-hello', features: [], userId })
  return page
}

test('who comes next is told to the clinician whose patient it is, and kept until the session has begun', async () => {
  const stored = stubBrowser()
  const at = Date.now() + MINUTE_MS
  const tell = (page: ReturnType<typeof pageIn>, name: string) =>
    page.say({ type: 'app-alert', alertId: 'a', alert: { kind: 'upcoming-session', at, name } })
  const isKept = (name: string) => JSON.stringify(stored).includes(name)

  const first = await openPage(1)
  tell(first, 'Quentin Oddname')
  await vi.waitFor(() => expect(isKept('Quentin')).toBe(true))
  first.leave()
  expect(await handlePopupRequest({ type: 'popup-state', tabId: null })).toMatchObject({
    alert: { kind: 'upcoming-session', name: null },
  })
  const reloaded = await openPage(1)
  expect(readActiveAlert()?.name).toBe('Quentin Oddname')
  reloaded.leave()

  const next = await openPage(2)
  await vi.waitFor(() => expect(isKept('Quentin')).toBe(false))
  expect(readActiveAlert()).toBeNull()

  tell(next, 'Rosa Delgado')
  await vi.waitFor(() => expect(isKept('Rosa')).toBe(true))
  await dropPastAlerts(at + 5 * MINUTE_MS - 1)
  expect(isKept('Rosa')).toBe(true)
  await dropPastAlerts(at + 5 * MINUTE_MS)
  expect(isKept('Rosa')).toBe(false)
  next.leave()
})
