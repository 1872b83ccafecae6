/*
 * Runs the whole stack in a real browser and checks what it shows and what it asks its parent for.
 * The request callbacks in IDLE record their name and values in asked, so a test can compare the
 * entire sequence, and an empty array proves that nothing was requested. The props don't react to
 * these requests: a session stays live after its end was asked for, unless a test renders again
 * with others.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import '@/components/kit/foundations/theme.css'
import { IDLE_DICTATE_ACTIVITY } from '@desktop/dictate-defaults'
import { TideStack } from './tide-stack'
import type { TideStackProps } from './tide-stack-props'

const RECORDING = { status: 'recording', visitId: 7 } as const

/** What the stack asked for, in order. */
let asked: unknown[][] = []
/**
 * The callback looks asked up when it is called, so the new array of beforeEach reaches it as
 * well.
 */
const ask =
  (name: string) =>
  (...values: unknown[]) =>
    void asked.push([name, ...values])

const IDLE: TideStackProps = {
  agenda: { status: 'ready', sessions: [], tomorrowSession: null, calendarUnreachable: false },
  calendarNotice: null,
  dictation: IDLE_DICTATE_ACTIVITY,
  isStarting: false,
  isEnding: false,
  levelRef: { current: 0 },
  now: new Date('2031-05-04T09:00:00'),
  session: { status: 'idle' },
  prepNotes: '',
  isPrepOpen: false,
  onEndSession: ask('end'),
  onOpenApp: ask('open app'),
  onOpenSessions: ask('open sessions'),
  onStartInstantSession: ask('start'),
  onStartSession: ask('start session'),
  onToggleDictation: ask('dictate'),
  onTogglePause: ask('pause'),
  onTogglePrep: ask('prep'),
  renderNotifications: () => null,
}

// The docked edge outlives a test in localStorage; left there, a pill pulled to the right would
// start the next test on that side.
beforeEach(() => {
  asked = []
  localStorage.removeItem('wp-tide-dock')
})

test('a session ends once it was confirmed, and is asked to only once', async () => {
  const page = await render(<TideStack {...IDLE} session={RECORDING} />)
  // A locator searches anew at each use. With the confirmation open the name fits two buttons: the
  // first is the pill's, the last confirms.
  const buttons = page.getByRole('button', { name: 'End session', exact: true })
  const askToEnd = async () => {
    await page.getByRole('button', { name: 'Open Halvend' }).hover()
    await buttons.first().click()
  }
  await askToEnd()
  await page.getByRole('button', { name: 'Cancel' }).click()
  await expect.element(page.getByText('End this session?')).not.toBeInTheDocument()
  expect(asked).toEqual([])

  await askToEnd()
  // The session prop stays 'recording' and isEnding false, so the guard in confirmEnd would let
  // the second click through; the sheet has to be out of reach by then.
  await buttons.last().dblClick()
  expect(asked).toEqual([['end', 7]])
})

test('the keyboard reaches a card before the pill, which would hide it', async () => {
  const page = await render(
    <TideStack {...IDLE} renderNotifications={({ isOpen }) => !isOpen && <button>Card</button>} />,
  )
  // The card is drawn only while the stack is closed, and focus on the pill opens it; a card after
  // the pill would be gone before the tab reached it.
  await userEvent.tab()
  await expect.element(page.getByRole('button', { name: 'Card' })).toHaveFocus()
  await userEvent.tab()
  await expect.element(page.getByRole('button', { name: 'Click to start' })).toHaveFocus()
})

test('before a required update the pill and the dictation only say so', async () => {
  const page = await render(<TideStack {...IDLE} agenda={{ status: 'updateRequired' }} />)
  await page.getByRole('button', { name: /^Halvend/ }).click()
  await expect.element(page.getByText('Halvend needs an update')).toBeVisible()
  await page.getByRole('button', { name: 'Collapse widget' }).click({ position: { x: 5, y: 5 } })
  await expect.element(page.getByText('Halvend needs an update')).not.toBeInTheDocument()
  await page.getByRole('button', { name: /^Halvend/ }).hover()
  await page.getByRole('button', { name: 'Click to dictate' }).click()
  await expect.element(page.getByText('Halvend needs an update')).toBeVisible()
  // Neither click got through: no start, no dictation.
  expect(asked).toEqual([])
})

test('the agenda covers the notes of a session, which come back after it', async () => {
  const page = await render(
    <TideStack {...IDLE} session={RECORDING} prepNotes={'Sleep\n\nBlood pressure'} isPrepOpen />,
  )
  await expect.element(page.getByRole('listitem').last()).toHaveTextContent('Blood pressure')
  const upcoming = page.getByRole('button', { name: 'Upcoming · Clear day' })
  await page.getByRole('button', { name: 'Open Halvend' }).hover()
  await upcoming.click()
  await expect.element(page.getByText('Your day is clear')).toBeVisible()
  await expect.element(page.getByText('Blood pressure')).not.toBeInTheDocument()
  await upcoming.click()
  await expect.element(page.getByText('Blood pressure')).toBeVisible()
  // One entry for two clicks, as only opening is reported; the notes came back without a 'prep'
  // request.
  expect(asked).toEqual([['open sessions']])

  // A click into the text takes the focus from the button, but the pointer is still there.
  await page.getByText('Blood pressure').click()
  // Leaves time for a late fold; an immediate check would pass before one could happen.
  await new Promise((resolve) => setTimeout(resolve, 400))
  await expect.element(upcoming).toBeVisible()
})

test('that a dictation listens is said for a moment only, how it goes on as long as it lasts', async () => {
  // Only timeouts are faked, so animation frames run on and the label can finish its exit.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const dictating = (state: 'listening' | 'transcribing') => (
    <TideStack {...IDLE} dictation={{ state, latched: true, blockedReason: null }} />
  )
  const page = await render(dictating('listening'))
  const said = () => document.querySelector('.wp-tide-stack')?.textContent
  expect(said()).toContain('Hands-free')
  await vi.advanceTimersByTimeAsync(1_500)
  // The text leaves the document only when the exit has played, hence the wait.
  await vi.waitFor(() => expect(said()).toBe(''))
  await page.rerender(dictating('transcribing'))
  await vi.advanceTimersByTimeAsync(10_000)
  expect(said()).toBe('Transcribing…')
  vi.useRealTimers()
})

test('a click where the pill is about to open counts before it has', async () => {
  await render(<TideStack {...IDLE} />)
  // The hit zone lies 24px from the left edge at half the height. The event is sent directly,
  // since moving the real pointer there would open the pill first.
  const target = document.elementFromPoint(24, innerHeight / 2)
  target?.dispatchEvent(new MouseEvent('click', { bubbles: true }))
  expect(asked).toEqual([['start']])
})

/** Presses the pill at its dock and moves it; the browser knows no such pointer. */
function pull(pill: HTMLElement, byPx: number, ends: 'pointerup' | 'pointercancel') {
  // The real method throws for a pointer id that isn't active.
  pill.setPointerCapture = () => {}
  const send = (type: string, x: number) =>
    pill.dispatchEvent(
      new PointerEvent(type, {
        bubbles: true,
        pointerId: 1,
        button: 0,
        clientX: x,
        clientY: innerHeight / 2,
      }),
    )
  send('pointerdown', 10)
  send('pointermove', 10 + byPx)
  send(ends, 10 + byPx)
  // A release is followed by a click, even after a drag; a cancelled pointer brings none.
  if (ends === 'pointerup') pill.click()
}

// From x = 10, a move of 3px is still a shake, while innerWidth - 20 ends 10px before the right
// edge.
test.each([
  ['a press that shakes is a click', 3, 'pointerup', { edge: 'left', stored: null, asked: [['start']] }],
  [
    'a pulled pill docks elsewhere',
    innerWidth - 20,
    'pointerup',
    { edge: 'right', stored: 'right', asked: [] },
  ],
  [
    'a pull that the system ends',
    innerWidth - 20,
    'pointercancel',
    { edge: 'left', stored: null, asked: [] },
  ],
] as const)('%s', async (_, byPx, ends, expected) => {
  const { container } = await render(<TideStack {...IDLE} />)
  const pill = container.querySelector<HTMLElement>('.wp-tide-pill')!
  pull(pill, byPx, ends)
  const edge = () => container.querySelector<HTMLElement>('.wp-tide-root')?.dataset['dock']
  await vi.waitFor(() => expect(edge()).toBe(expected.edge))
  expect(localStorage.getItem('wp-tide-dock')).toBe(expected.stored)
  expect(asked).toEqual(expected.asked)
})
