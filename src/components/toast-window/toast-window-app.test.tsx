import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import '@/components/kit/foundations/theme.css'
import { productAnalytics } from '@/config/analytics/product'
import { CARD_EVENT } from '@/config/testing/card-event'
import { fakeShell } from '@/config/testing/fake-shell'
import { standIn } from '@/config/testing/stand-in'
import type { ToastPayload } from '@desktop/bridge-records'
import { ToastWindowApp } from './toast-window-app'

const event = { ...CARD_EVENT, meetUrl: 'https://meet.example/abc' }
const base = { id: 'card', sound: false }
const meeting: ToastPayload = {
  ...base,
  kind: 'meeting-detected',
  app: 'Zoom',
  meetingApp: { meetingApp: 'zoom' },
  scheduledVisits: [],
}
const reminder: ToastPayload = { ...base, kind: 'pre-session', source: 'calendar', ...event }
const notice: ToastPayload = { ...base, kind: 'generic', title: 'Transcript ready', body: 'Rosa Lind' }

let tracked: unknown[] = []
productAnalytics.provide(
  standIn<Parameters<typeof productAnalytics.provide>[0]>({
    capture: (name: string, properties: object) => tracked.push({ name, ...properties }),
  }),
)
afterEach(() => {
  delete window.desktopBridge
  tracked = []
})

/** Without the window's own affairs, which have their test. */
const asked = ({ told }: ReturnType<typeof fakeShell>) =>
  told.filter(([name]) => name !== 'toastResize' && name !== 'toastSetIgnoreMouseEvents')

async function open(answers?: Parameters<typeof fakeShell>[0]) {
  const shell = fakeShell(answers)
  const page = await render(<ToastWindowApp />)
  return { shell, page }
}

const yes = () => Promise.resolve(true)
const opens = () => Promise.resolve()
const startOfEvent = (joinedMeet: boolean) => ['reminderStartFromEvent', { event, joinedMeet }]

type ButtonCase = {
  on: string
  card: ToastPayload
  answers?: Parameters<typeof fakeShell>[0]
  button: string
  asks: unknown[]
}

test.each<ButtonCase>([
  { on: 'a meeting', card: meeting, button: 'Start session', asks: [['toastStartTelehealth']] },
  {
    on: 'a reminder of a meeting',
    card: reminder,
    answers: { canStartSession: yes, openExternalUrl: opens },
    button: 'Join & start',
    asks: [['canStartSession'], ['openExternalUrl', event.meetUrl], startOfEvent(true)],
  },
  {
    on: 'a reminder of a meeting that does not open',
    card: reminder,
    answers: { canStartSession: yes, openExternalUrl: () => Promise.reject(new Error('No browser')) },
    button: 'Join & start',
    asks: [['canStartSession'], ['openExternalUrl', event.meetUrl], startOfEvent(false)],
  },
  {
    on: 'a reminder that comes during a session',
    card: reminder,
    answers: { canStartSession: () => Promise.resolve(false) },
    button: 'Join & start',
    asks: [['canStartSession'], ['showMainWindow']],
  },
  {
    on: 'a reminder of a visit',
    card: { ...base, kind: 'pre-session', ...event, meetUrl: null, source: 'visit', visitId: 42 },
    answers: { canStartSession: yes },
    button: 'Start session',
    asks: [['canStartSession'], ['reminderStart', 42, undefined]],
  },
  {
    on: 'a start that failed',
    card: { ...base, kind: 'start-failed', event },
    button: 'Start session',
    asks: [startOfEvent(true)],
  },
  { on: 'a transcript that is ready', card: notice, button: 'Open', asks: [['toastOpenMain', 'card']] },
])('the button on $on asks the shell once', async ({ card, answers, button, asks }) => {
  const { shell, page } = await open(answers)
  shell.say('onToastPush', card)
  const action = page.getByRole('button', { name: button })
  await action.click()
  // It still slides out.
  action.query()?.dispatchEvent(new MouseEvent('click', { bubbles: true }))
  await vi.waitFor(() => expect(asked(shell)).toEqual(asks))
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
})

test('a card that comes again takes the place of the old one and comes last', async () => {
  const { shell, page } = await open()
  shell.say('onToastPush', meeting)
  shell.say('onToastPush', { ...notice, id: 'other' })
  shell.say('onToastPush', { ...meeting, app: 'Teams' })
  await vi.waitFor(() =>
    expect(
      page
        .getByRole('alert')
        .all()
        .map((shown) => shown.element().textContent),
    ).toEqual([expect.stringContaining('Transcript ready'), expect.stringContaining('Teams')]),
  )
  expect(tracked).toEqual([
    { name: 'meeting_detected', action: 'shown', meeting_app: 'zoom', from_scheduled_visit: false },
  ])
  shell.say('onToastRemove', 'card')
  await expect.element(page.getByText('Teams')).not.toBeInTheDocument()
  shell.say('onAuthStateChange', false)
  await expect.element(page.getByText('Transcript ready')).not.toBeInTheDocument()
})

test('a meeting can begin a scheduled session, and the card waits while one is chosen', async () => {
  const { shell, page } = await open()
  const scheduledVisits = [{ id: 12, startDate: event.startDate, name: null }]
  shell.say('onToastPush', { ...meeting, scheduledVisits })
  const timeLeft = () => page.container.querySelector('[data-slot=notification-popup-progress-bar]')
  const toggle = page.getByRole('button', { name: 'Choose a scheduled session' })
  await toggle.click()
  expect(timeLeft()).toBeNull()
  await toggle.click()
  expect(timeLeft()).not.toBeNull()
  await toggle.click()
  await page.getByRole('button', { name: 'Untitled session' }).click()
  expect(asked(shell)).toEqual([['reminderStart', 12]])
  expect(tracked.at(-1)).toMatchObject({
    action: 'started_recording',
    from_scheduled_visit: true,
    visit_id: 12,
  })
  expect(tracked).toHaveLength(2)
})

test('the window lets clicks through beside its cards, and is hidden without any', async () => {
  const { shell, page } = await open()
  const news = () => shell.told.splice(0)
  const hears = async (...all: unknown[][]) => {
    await vi.waitFor(() => expect(shell.told).toEqual(all))
    news()
  }
  const pointAt = (y: number) =>
    window.dispatchEvent(new MouseEvent('mousemove', { clientX: 100, clientY: y }))
  await hears(['toastResize', 0])
  pointAt(20)

  shell.say('onToastPush', notice)
  await hears(
    ['toastSetIgnoreMouseEvents', false],
    ['toastResize', expect.toSatisfy((height: number) => height > 40)],
  )
  pointAt(400)
  pointAt(410)
  pointAt(20)
  expect(news()).toEqual([
    ['toastSetIgnoreMouseEvents', true],
    ['toastSetIgnoreMouseEvents', false],
  ])

  // The shell has made the window click-through for this one.
  shell.say('onToastPush', { ...notice, id: 'other' })
  await vi.waitFor(() => expect(news()).toContainEqual(['toastSetIgnoreMouseEvents', false]))

  for (const id of ['card', 'other']) shell.say('onToastRemove', id)
  await vi.waitFor(() => expect(page.getByRole('alert').all()).toHaveLength(0))
  await vi.waitFor(() => expect(shell.told.at(-1)).toEqual(['toastResize', 0]))
  expect(shell.told).toContainEqual(['toastSetIgnoreMouseEvents', true])
})
