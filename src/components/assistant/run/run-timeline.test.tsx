import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import type { RunEntry, RunView, TimelineNode } from '@/services/assistant'
import { RunTimeline } from './run-timeline'
import { doneStep } from './step-fixture'
import { StreamingStatus } from './streaming-status'

// The steps have run for as long as they say, however long the test takes.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

const step = (nodeId: string, displayText: string, more: Partial<TimelineNode> = {}) =>
  doneStep(nodeId, { displayText, purpose: 'To compare', startedAt: Date.now() - 5_000, ...more })
const says = (text: string): RunEntry => ({ type: 'narration', seq: 9, text, isOpen: true })
const live = (...entries: RunEntry[]): RunView => ({ entries, isLive: true, plan: null, stats: null })

const timeline = (run: RunView, isCutShort = false) => <RunTimeline run={run} isCutShort={isCutShort} />
const header = () => page.getByRole('button', { name: /^(Working|Worked)/ })

test('a run shows its steps while it works, and closes when the answer starts', async () => {
  const { rerender } = await render(timeline(live(says('Hm'))))
  await expect.element(header()).not.toBeInTheDocument()
  const letter = step('a', 'Read the letter')
  await rerender(timeline(live({ ...letter, status: 'running' })))
  await expect.element(header()).toHaveTextContent(/^Working 5 s$/)
  await expect.element(page.getByText('Read the letter')).toBeVisible()
  const answer = says('The letter\nsays')
  await rerender(timeline(live(letter, answer)))
  await expect.element(page.getByText('Read the letter')).not.toBeInTheDocument()
  await rerender(timeline({ ...live(letter, answer), isLive: false }))
  await expect.element(header()).toHaveTextContent(/^Worked 5 s$/)
})

test('what the clinician reads stays open when more steps come and when the answer starts', async () => {
  const first = step('a', 'Read the letter')
  const { rerender } = await render(timeline(live(first)))
  await userEvent.click(page.getByText('Read the letter'))
  await rerender(timeline(live(first, step('b', 'Read the report'))))
  await expect.element(page.getByText('+1 more')).toBeVisible()
  await expect.element(page.getByText('To compare')).toBeVisible()
  await userEvent.click(header())
  await userEvent.click(header())
  await rerender(timeline(live(first, says('The letter\nsays'))))
  await expect.element(page.getByText('Read the letter')).toBeVisible()
})

test('a run that was stopped says what it did not reach', async () => {
  const todos = [
    { content: 'Read', status: 'completed' as const },
    { content: 'Compare', status: 'in_progress' as const },
  ]
  const run = { ...live(step('a', 'Open the report', { status: 'running' })), isLive: false, plan: { todos } }
  await render(timeline(run, true))
  await userEvent.click(page.getByRole('button'))
  await expect.element(page.getByRole('region', { name: 'Plan' })).toBeVisible()
  const items = page
    .getByRole('listitem')
    .elements()
    .map((item) => item.textContent)
  expect(items.slice(0, 2)).toEqual(['Done: Read', 'Not reached: CompareNot reached'])
  await expect.element(page.getByRole('img', { name: 'Did not finish' })).toBeVisible()
})

test('the status line says what the assistant is doing, and that it stops at once', async () => {
  const status = page.getByRole('status')
  const working = live(step('a', 'Read the letter')).entries
  const { rerender } = await render(
    <StreamingStatus entries={[]} mode="deep" waitingSince={Date.now() - 12_000} />,
  )
  await expect.element(status).toHaveTextContent('Still thinking it through…')
  await rerender(<StreamingStatus entries={working} />)
  await expect.element(status).toHaveTextContent('Working')
  await rerender(<StreamingStatus entries={working} hasRunHeader />)
  await expect.element(status).toBeEmptyDOMElement()
  await rerender(<StreamingStatus entries={working} hasRunHeader isStopping />)
  await expect.element(status).toHaveTextContent('Stopping…')
})
