import { beforeEach, expect, test } from 'vitest'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import { queryClient } from '@/config/queries/query-client'
import { fakeBackend } from '@/config/testing/fake-backend'
import { workLostBy } from '@/services/unfinished-work'
import { storedChat } from '../chats/chat-fixture'
import { chatKeys } from '../chats/queries'
import type { SendOutcome } from '../turn/turn-engine'
import { signIn } from '../turn/turn-fixture'
import { getComposerText, textToComposerDoc } from './composer-document'
import { draftOf, nextDraft, type Draft } from './drafts'
import { homeDraft } from './home-draft'
import { resetChatRegistries } from './unsent-words'

beforeEach(resetChatRegistries)

const NEW = { chatId: null, patientId: null }
const textOf = ({ text }: Draft) => getComposerText(text.get() ?? {}).text
const write = ({ text }: Draft, written: string) => text.set(textToComposerDoc(written))

/** A backend that makes chats when the test says so, with the numbers 1, 2 and so on. */
function holdChats() {
  const answers: ((isMade: boolean) => void)[] = []
  let made = 0
  const requests = fakeBackend(async ({ on }) => {
    if (on !== 'POST chats') return {}
    const isMade = await new Promise((resolve) => answers.push(resolve))
    return isMade
      ? { data: toSnakeCaseKeys(storedChat({ id: (made += 1) })) }
      : { status: 500, code: 'server_error' }
  })
  return { requests, answer: (isMade: boolean) => answers.shift()?.(isMade) }
}

/** Sends a message whose outcome the test decides. */
function send(draft: Draft, message: string) {
  let end: (outcome: SendOutcome) => void = () => {}
  const outcome = new Promise<SendOutcome>((resolve) => (end = resolve))
  const chatId = draft.ensureChat()
  return { chatId, end, sent: draft.send(textToComposerDoc(message), [], () => outcome) }
}

test('the chat is made once for all who ask, and the draft goes on under its number', async () => {
  const { requests, answer } = holdChats()
  const draft = draftOf(NEW)
  const { chatId } = send(draft, 'Who is due?')
  write(draft, 'Half a thought')
  const asked = [chatId, draft.ensureChat()]
  await expect.poll(() => requests.length).toBe(1)
  answer(true)
  expect(await Promise.all(asked)).toEqual([1, 1])
  expect(draftOf({ chatId: 1, patientId: null })).toBe(draft)
  expect(textOf(draftOf(NEW))).toBe('')
})

test.each([
  { what: 'is made late', isMade: true, first: 'Half a thought', next: 'Second' },
  { what: 'cannot be made', isMade: false, first: '', next: 'First\nHalf a thought\nSecond' },
])('when the chat before $what, the next new one holds: $next', async ({ isMade, first, next }) => {
  const { requests, answer } = holdChats()
  const draft = draftOf(NEW)
  const { chatId, end, sent } = send(draft, 'First')
  write(draft, 'Half a thought')
  const nextOne = nextDraft(NEW)
  write(nextOne, 'Second')
  await expect.poll(() => requests.length).toBe(1)
  answer(isMade)
  await chatId
  end(isMade ? { accepted: true } : { accepted: false, refusal: 'noChat' })
  await sent
  expect([textOf(draft), textOf(nextOne)]).toEqual([first, next])
  expect(nextOne.state.getState().refusal).toBe(isMade ? null : 'noChat')
})

test('a message that is stopped leaves no chat, made late or just made', async () => {
  const { requests, answer } = holdChats()
  const draft = draftOf(NEW)
  const early = send(draft, 'Who is due?')
  early.end({ accepted: false, refusal: null })
  await early.sent
  await expect.poll(() => requests.length).toBe(1)
  answer(true)
  expect(await early.chatId).toBeNull()

  draft.text.set(null)
  const late = send(draft, 'Who is due?')
  await expect.poll(() => requests.length).toBe(3)
  answer(true)
  await late.chatId
  queryClient.setQueryData(chatKeys.detail(2), storedChat({ id: 2, messages: [] }))
  late.end({ accepted: false, refusal: null })
  await late.sent
  expect(draft.state.getState()).toMatchObject({ chatId: null, refusal: null })
  expect([draftOf(NEW), textOf(draft)]).toEqual([draft, 'Who is due?'])
  expect(requests.map(({ on }) => on)).toEqual([
    'POST chats',
    'DELETE chats/1',
    'POST chats',
    'DELETE chats/2',
  ])
})

test('what is unsent counts as unfinished, and meets nobody who comes next', () => {
  signIn(2)
  const isLost = () => [workLostBy('leavingPage').length, workLostBy('closing').length]
  const draft = draftOf({ chatId: 7, patientId: null })
  write(draft, 'Half a thought')
  homeDraft.text.set(textToComposerDoc('Another'))
  expect(isLost()).toEqual([0, 1])
  signIn(1)
  expect(isLost()).toEqual([0, 0])
  expect([textOf(draft), homeDraft.text.get()]).toEqual(['', null])
})

test('a refused question comes back with the way in which it was to be answered', async () => {
  const { answer } = holdChats()
  const draft = draftOf(NEW)
  const asked = { depth: 'deep', evidence: true } as const
  draft.modes.setState(asked)
  const { end, sent } = send(draft, 'Is there a study?')
  draft.modes.setState({ depth: 'quick', evidence: false })
  answer(true)
  end({ accepted: false, refusal: { code: null, message: null } })
  await sent
  expect(draft.modes.getState()).toEqual(asked)
})
