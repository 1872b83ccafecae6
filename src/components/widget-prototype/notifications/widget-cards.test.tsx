/*
 * Runs the notification hook and the card anchor together in a browser, against a fake shell.
 * Tests push events in with shell.say, then check the page, the calls gathered in shell.told and
 * the analytics actions. The card store belongs to its module and is not reset between tests, so a
 * card left standing by one test is still there when the next one renders.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import '@/components/kit/foundations/theme.css'
import { productAnalytics } from '@/config/analytics/product'
import { CARD_EVENT as event } from '@/config/testing/card-event'
import { fakeShell } from '@/config/testing/fake-shell'
import { standIn } from '@/config/testing/stand-in'
import type { ToastPayload } from '@desktop/bridge-records'
import type { CardContext } from '../tide/card-context'
import { useWidgetNotifications } from './use-widget-notifications'
import { WidgetCardAnchor } from './widget-card-anchor'

const base = { id: 'card', sound: false }
const failure: ToastPayload = { ...base, kind: 'start-failed', event }
const silence: ToastPayload = {
  ...base,
  id: 'sessionNoAudio',
  kind: 'session',
  notificationType: 'sessionNoAudio',
  title: 'No audio',
  body: '',
}
const notice: ToastPayload = {
  ...base,
  id: 'ready',
  kind: 'generic',
  title: 'Transcript ready',
  body: 'Rosa',
}
const meeting: ToastPayload = {
  ...base,
  id: 'meeting',
  kind: 'meeting-detected',
  app: 'Zoom',
  meetingApp: { meetingApp: 'zoom' },
  scheduledVisits: [],
}

/**
 * Nothing here hides a card. Tests spread it and switch on one flag at a time.
 */
const AT_REST: CardContext = { edge: 'left', mode: 'idle', isOpen: false, isSheetOpen: false }

const Cards = ({ context = AT_REST }: { context?: CardContext }) => (
  <WidgetCardAnchor {...useWidgetNotifications()} context={context} />
)

/**
 * Emptied through its length after each test, since the capture function below holds on to this
 * same array.
 */
const actions: unknown[] = []
productAnalytics.provide(
  standIn<Parameters<typeof productAnalytics.provide>[0]>({
    capture: (_name: string, { action }: { action: string }) => actions.push(action),
  }),
)
afterEach(() => {
  vi.useRealTimers()
  delete window.desktopBridge
  actions.length = 0
})

/**
 * The fake shell must exist before the render, because the hook looks for the bridge once, when it
 * mounts. The splice empties the record, so that later checks see new calls alone.
 */
async function open() {
  const shell = fakeShell()
  const page = await render(<Cards />)
  expect(shell.told.splice(0)).toEqual([['widgetReportNotificationsReady', true]])
  return { shell, page }
}

// Silence replaces the notice and failure replaces silence, but the meeting is turned away, as it
// would time out.
test('a card that has to be seen gives way only to another such card', async () => {
  const { shell, page } = await open()
  shell.say('onWidgetNotificationPush', notice)
  shell.say('onWidgetNotificationPush', silence)
  shell.say('onWidgetNotificationPush', failure)
  shell.say('onWidgetNotificationPush', meeting)
  // The pointer rests on the pill that has started the session.
  await page.rerender(<Cards context={{ ...AT_REST, isOpen: true }} />)
  await expect.element(page.getByRole('alert')).toHaveTextContent("We couldn't start the sessionIntake")
  // The meeting was refused before it was announced, so not even a "shown" was captured.
  expect(actions).toEqual([])

  // This id is not that of the card on show, so the failure stays and its button can still be
  // clicked.
  shell.say('onWidgetNotificationRemove', 'meeting')
  await page.getByRole('button', { name: 'Start session' }).click()
  expect(shell.told.splice(0)).toEqual([['reminderStartFromEvent', { event, joinedMeet: false }]])

  // The slot is free again and takes the notice, but the open stack hides it until the next render
  // at rest.
  shell.say('onWidgetNotificationPush', notice)
  await expect.element(page.getByText('Transcript ready')).not.toBeInTheDocument()
  await page.rerender(<Cards />)
  await page.getByText('Transcript ready').click()
  expect(shell.told).toEqual([['toastOpenMain', 'ready']])
  // Unmounting must tell the shell to stop sending cards.
  await page.unmount()
  expect(shell.told.at(-1)).toEqual(['widgetReportNotificationsReady', false])
})

test('a card gets its whole time again after a sheet has hidden it', async () => {
  // Animation frames stay real; the linger timer runs on the faked functions.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const { shell, page } = await open()
  const isShown = () => document.querySelector('[role=status]') !== null
  const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)
  // The second push makes a new showing of the same card id, which is not announced as new. Hence
  // a single "shown" below.
  shell.say('onWidgetNotificationPush', meeting)
  shell.say('onWidgetNotificationPush', meeting)
  // The meeting card lingers for 30000 ms. It is hidden after 29000, and the 60000 under the sheet
  // do not count. Back in view it lasts another 29999 and goes with the next millisecond.
  await pass(29_000)
  await page.rerender(<Cards context={{ ...AT_REST, isSheetOpen: true }} />)
  await pass(60_000)
  await page.rerender(<Cards />)
  await pass(29_999)
  expect(isShown()).toBe(true)
  expect(actions).toEqual(['shown'])
  await pass(1)
  expect(actions).toEqual(['shown', 'expired'])
  // The next call.
  shell.say('onWidgetNotificationPush', meeting)
  // Expiry emptied the slot, so the same card id counts as new again.
  expect(actions).toEqual(['shown', 'expired', 'shown'])
})

test('the card of someone who signs out goes with them', async () => {
  const { shell, page } = await open()
  shell.say('onWidgetNotificationPush', failure)
  await expect.element(page.getByText('Intake')).toBeVisible()
  // Hovering brings out the close button. The failure card has no time limit, so it is the
  // sign-out that removes it.
  await page.getByText('Intake').hover()
  await expect.element(page.getByRole('button', { name: 'Close' })).toBeVisible()
  shell.say('onAuthStateChange', false)
  await expect.element(page.getByText('Intake')).not.toBeInTheDocument()
})
