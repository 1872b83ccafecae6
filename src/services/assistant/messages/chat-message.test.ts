/*
 * Parses a stored chat whose message has malformed parts, and checks that each part falls back by
 * itself to null, an empty list or the items that can be read.
 */
import { expect, test } from 'vitest'
import { chatSchema } from '../chats/chat'
import { storedChat, storedMessage } from '../chats/chat-fixture'

test('what cannot be read of a message hides neither the message nor its chat', () => {
  const unreadable = {
    sources: { sources: 'none' },
    ui: [{ id: '' }],
    suggestedActions: [
      { kind: 'open_patient_chat', label: 'Open', patientId: 3 },
      { kind: 'share_drive_files', label: 'Share', fileIds: ['a'], query: 'b' },
    ],
    plan: 4,
    steps: { timeline: [{ type: 'unknown' }] },
    feedback: { rating: 'up', reason: 'new_reason' },
    handoff: 'lost',
  }
  // The second action names both fileIds and query, which its schema refuses, so only the first
  // one is left.
  const chat = chatSchema.parse({
    ...storedChat(),
    kind: 'project',
    messages: [{ ...storedMessage(), ...unreadable }],
  })
  // An unexpected kind is replaced as well and does not fail the chat.
  expect(chat.kind).toBe('patient')
  expect(chat.messages).toEqual([
    {
      ...storedMessage(),
      sources: null,
      ui: [],
      suggestedActions: [{ kind: 'open_patient_chat', label: 'Open', patientId: 3 }],
      plan: null,
      steps: null,
      feedback: { rating: 'up', reason: null },
      handoff: null,
    },
  ])
})
