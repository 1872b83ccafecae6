import { beforeEach, expect, test } from 'vitest'
import {
  chatDraftKey,
  getComposerDraft,
  moveComposerDraft,
  setComposerDraft,
  setPendingChatDraft,
  takePendingChatDraft,
} from './chat-draft'
import { resetChatRegistries } from './reset'

beforeEach(resetChatRegistries)

test('a draft for one patient is never found by another, nor later', () => {
  const draft = { delivery: 'send', message: 'Hi', files: [], patientId: 8, depth: 'quick' } as const
  setPendingChatDraft(draft)
  expect(takePendingChatDraft(7)).toBeNull()
  expect(takePendingChatDraft(8)).toBeNull()
  setPendingChatDraft(draft)
  expect(takePendingChatDraft(8)).toEqual(draft)
})

test('what was written moves along when its chat is made', () => {
  const [draft, chat] = [chatDraftKey(null, null), chatDraftKey(5, null)]
  setComposerDraft(chat, 'newer')
  moveComposerDraft(draft, chat)
  expect(getComposerDraft(chat)).toBe('newer')
  setComposerDraft(draft, 'written before')
  moveComposerDraft(draft, chat)
  expect([getComposerDraft(draft), getComposerDraft(chat)]).toEqual(['', 'written before'])
})
