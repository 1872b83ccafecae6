/*
 * Tests the required update and the offer to move the application in a real browser page. The
 * first test goes through the whole path with a bridge and a backend that stand in: the answer
 * arrives, a recording holds the dialog back, its end lets the dialog appear, and the update
 * fails. The second passes outcomes straight to the offer and compares its buttons.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { afterEach, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { Dialog } from '@/components/kit/overlays/dialog'
import { queryClient } from '@/config/queries/query-client'
import { fakeBackend } from '@/config/testing/fake-backend'
import { standIn } from '@/config/testing/stand-in'
import { useDesktopUpdateWork, type MoveOffer } from '@/services/app-update'
import { useLiveVisitStore } from '@/services/live-session'
import type { DesktopBridge } from '@desktop/bridge'
import { MoveToApplicationsOffer } from './move-to-applications-offer'
import { UpdateRequiredScreen } from './update-required-screen'

/**
 * Taken while the module loads, before a test has changed the store.
 */
const NO_VISIT = useLiveVisitStore.getState()

// The bridge, the query cache and the visit store outlive a test, so they are reset here. With
// true, setState replaces the whole state instead of merging into it.
afterEach(() => {
  delete window.desktopBridge
  queryClient.clear()
  useLiveVisitStore.setState(NO_VISIT, true)
})

/**
 * The hook does the work and the screen only shows its result, so the test needs both under one
 * client.
 */
function Window() {
  useDesktopUpdateWork()
  return <UpdateRequiredScreen />
}

test('a version that is no longer supported stops everything but a recording', async () => {
  window.desktopBridge = standIn<DesktopBridge>({
    getAppVersion: () => Promise.resolve('2.3.1'),
    getUpdaterStatus: () => Promise.reject(new Error('gone')),
    checkForUpdates: () => Promise.resolve(false),
    onUpdaterEvent: () => () => {},
  })
  const sent = fakeBackend(() => ({ data: { status: 'update_required', minimumVersion: '2.4.0' } }))
  useLiveVisitStore.setState({ visitId: 1, visitStatus: 'in_progress' })
  await render(
    <QueryClientProvider client={queryClient}>
      <Window />
    </QueryClientProvider>,
  )
  // Waits until the answer has been received and handled. Without these two lines the dialog could
  // be absent merely because nothing had arrived yet.
  await expect.poll(() => sent.length).toBe(1)
  await expect.poll(() => queryClient.isFetching()).toBe(0)
  const dialog = page.getByRole('dialog', { name: 'Update required' })
  await expect.element(dialog).not.toBeInTheDocument()

  useLiveVisitStore.setState(NO_VISIT, true)
  await expect
    .element(dialog)
    .toHaveTextContent("You're on version 2.3.1. Version 2.4.0 or later is required.")
  await dialog.getByRole('button', { name: 'Update and restart' }).click()
  // This copy cannot update itself.
  await expect.element(dialog.getByRole('alert')).toHaveTextContent("can't install updates on its own")
  // The locator must match a single button, so this also proves that no retry is offered.
  await expect.element(dialog.getByRole('button')).toHaveTextContent('Contact support')
})

test.each<[MoveOffer['outcome'], string[]]>([
  [null, ['Not now', 'Move to Applications']],
  ['session_in_progress', ['Not now', 'Move to Applications']],
  ['already_installed', ['Not now', 'Quit']],
  ['failed', ['Not now', 'Contact support']],
])('when moving the application meets %s, there is %o', async (outcome, buttons) => {
  await render(
    <QueryClientProvider client={queryClient}>
      <Dialog.Root open>
        <Dialog.Content isDismissible={false}>
          <MoveToApplicationsOffer isDismissible offer={{ outcome, isMoving: false }} />
        </Dialog.Content>
      </Dialog.Root>
    </QueryClientProvider>,
  )
  // elements() doesn't wait, so this reads what stands there after the render. The comparison
  // covers the order as well.
  const shown = page.getByRole('button').elements()
  expect(shown.map((button) => button.textContent)).toEqual(buttons)
  expect(page.getByText('Finish your session first').elements()).toHaveLength(
    outcome === 'session_in_progress' ? 1 : 0,
  )
})
