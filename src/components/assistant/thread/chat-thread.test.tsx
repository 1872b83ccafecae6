import { QueryClientProvider } from '@tanstack/react-query'
import {
  createMemoryHistory,
  createRootRoute,
  createRouter,
  RouterContextProvider,
} from '@tanstack/react-router'
import type { ReactNode } from 'react'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import '@/components/kit/foundations/theme.css'
import { queryClient } from '@/config/queries/query-client'
import { answerOfMessage, type ChatMessage, type ChatTurn } from '@/services/assistant'
import type { RunEntry, UiBlockEntry } from '@/services/assistant/records'
import { storedMessage } from '@/services/assistant/chats/chat-fixture'
import { doneStep } from '../run/step-fixture'
import { ChatThread } from './chat-thread'
import { ThreadScrollArea } from './thread-scroll-area'

const router = createRouter({ routeTree: createRootRoute(), history: createMemoryHistory() })
const inApp = {
  wrapper: ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={queryClient}>
      <RouterContextProvider router={router}>{children}</RouterContextProvider>
    </QueryClientProvider>
  ),
}

const thread = (messages: readonly ChatMessage[], pendingTurn: ChatTurn | null = null) => (
  <ThreadScrollArea style={{ height: 300 }}>
    <ChatThread
      chatId={7}
      patientId={null}
      messages={messages}
      pendingTurn={pendingTurn}
      isStopping={false}
    />
  </ThreadScrollArea>
)

const ANSWER = 'She takes **20 mg**.\n\nOnce a day.'
const STEP = doneStep('a')
const TURN: ChatTurn = {
  content: '',
  attachmentNames: [],
  savedFiles: [],
  sentAt: null,
  isDeep: false,
  isEvidence: false,
  isFollowUp: true,
  answer: answerOfMessage(storedMessage({ content: '', finishReason: null })),
}

test.each([
  ['question', false],
  ['follow-up', true],
])('the stored answer to a %s takes the place of the written one as it stands', async (_, isFollowUp) => {
  const before = [storedMessage({ id: 1, role: 'user', content: 'Hello' }), storedMessage({ id: 2 })]
  const turn: ChatTurn = {
    ...TURN,
    content: isFollowUp ? '' : 'How much?',
    sentAt: 1,
    isFollowUp,
    answer: {
      ...answerOfMessage(storedMessage({ content: ANSWER })),
      id: null,
      run: {
        entries: [STEP, { type: 'narration', seq: 1, text: ANSWER, isOpen: true }],
        isLive: false,
        plan: null,
        stats: { elapsedMs: 900, stepsCount: 1 },
      },
    },
  }
  const screen = await render(thread(before, turn), inApp)
  await userEvent.click(page.getByRole('button', { name: /^Worked/ }))
  await expect.element(page.getByText('Read the letter')).toBeVisible()
  const written = screen.getByText('Once a day.').element()

  const asked = isFollowUp ? [] : [storedMessage({ id: 3, role: 'user', content: 'How much?' })]
  const steps = { timeline: [STEP], elapsedMs: 900, stepsCount: 1 }
  await screen.rerender(thread([...before, ...asked, storedMessage({ id: 4, content: ANSWER, steps })]))
  await expect.element(page.getByRole('button', { name: 'Copy message' }).last()).toBeVisible()
  expect(screen.getByText('Once a day.').element()).toBe(written)
  await expect.element(page.getByText('Read the letter')).toBeVisible()
})

test('a long chat opens at its end, with all that was said before', async () => {
  const messages = Array.from({ length: 100 }, (_, index) =>
    storedMessage({ id: index + 1, role: index % 2 ? 'assistant' : 'user', content: `Message ${index + 1}` }),
  )
  const screen = await render(thread(messages), inApp)
  await expect.element(screen.getByText('Message 1', { exact: true })).toBeInTheDocument()
  const area = screen.container.querySelector('[data-thread-scroll]')
  await expect.poll(() => area?.hasAttribute('data-at-end')).toBe(true)
  await expect.element(screen.getByText('Message 100')).toBeInViewport()
})

test('a window that only watches shows what another one has asked and read meanwhile', async () => {
  const question = storedMessage({ id: 1, role: 'user', content: 'How much?' })
  const screen = await render(thread([question], TURN), inApp)
  const next = storedMessage({ id: 3, role: 'user', content: 'And at night?' })
  await screen.rerender(thread([question, storedMessage({ id: 2, content: ANSWER }), next], TURN))
  await expect.element(screen.getByText('Once a day.')).toBeVisible()
  await expect.element(screen.getByText('And at night?')).toBeVisible()
})

test('a minus is a finding wherever in its answer a plus is one', async () => {
  const said: RunEntry = { type: 'narration', seq: 1, text: 'Chest:\n+ crackles', isOpen: false }
  const block: UiBlockEntry = { id: 'a', block: { type: 'Table', props: {} }, catalogVersion: '1' }
  const steps = { timeline: [said, doneStep('a', { name: 'render_ui' })], elapsedMs: 9, stepsCount: 1 }
  const answer = storedMessage({ content: 'Right side:\n- wheeze', steps, ui: [block] })
  const screen = await render(thread([answer]), inApp)
  await expect.element(screen.getByText('- wheeze')).toBeVisible()
})
