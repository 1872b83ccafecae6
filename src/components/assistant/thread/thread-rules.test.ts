import { expect, test } from 'vitest'
import { messageEnding } from '@/services/assistant'
import { storedMessage } from '@/services/assistant/chats/chat-fixture'
import type { ChatMessage, RunEntry, UiBlockEntry } from '@/services/assistant/records'
import { doneStep } from '../run/step-fixture'
import { splitRunIntoParts } from './split-run-into-parts'
import { canContinue, groupTurns, retryRequestOf } from './turns'

const message = (role: ChatMessage['role'], given: Partial<ChatMessage> = {}) =>
  storedMessage({ role, content: `${role} says`, ...given })
const asked = message('user')
const answered = message('assistant')

test('a turn begins with a question, only the first one may lack it', () => {
  const turns = groupTurns([answered, asked, answered, answered, asked])
  expect(turns.map((turn) => turn.length)).toEqual([1, 3, 1])
})

test.each([
  ['a question and its answer', [asked, answered], { kind: 'message', text: 'user says' }],
  ['two answers in a row', [asked, answered, answered], { kind: 'follow_up' }],
  ['an answer alone', [answered], null],
  ['an unanswered question', [answered, asked], null],
  [
    'files without words',
    [message('user', { content: ' ', attachments: [{ name: 'a.pdf' }] }), answered],
    null,
  ],
])('what is tried again after %s', (_, messages, request) => {
  expect(retryRequestOf(messages)).toEqual(request)
})

test.each([
  [{ errorCode: 'turn_stopped' }, true],
  [{ finishReason: 'bounded' as const }, true],
  [{ errorCode: 'turn_stopped', content: ' ' }, false],
  [{ errorCode: 'run_timeout' }, false],
  [{}, false],
])('an answer with %j can be continued: %s', (given, isContinued) => {
  expect(canContinue(message('assistant', given))).toBe(isContinued)
})

test.each([
  [{ errorCode: 'turn_stopped', finishReason: 'error' as const }, 'stopped'],
  [{ finishReason: 'stopped' as const }, 'stopped'],
  [{ errorCode: 'run_timeout' }, 'failed'],
  [{ finishReason: 'interrupted' as const, content: 'Give 5' }, 'failed'],
  [{ finishReason: 'error' as const }, 'failed'],
  [{ content: ' ' }, 'failed'],
  [{ content: '', ui: [{ id: 'a', block: { type: 'Chart', props: {} }, catalogVersion: '1' }] }, undefined],
  [{ content: '', finishReason: null }, undefined],
  [{}, undefined],
])('an answer with %j ended as %s', (given, kind) => {
  expect(messageEnding(message('assistant', given))?.kind).toBe(kind)
})

const says = (seq: number, text: string, isOpen = false): RunEntry => ({
  type: 'narration',
  seq,
  text,
  isOpen,
})
const step = (nodeId: string, name = 'render_ui', status: 'ok' | 'running' = 'ok') =>
  doneStep(nodeId, {
    name,
    displayText: `Draws ${nodeId}`,
    inputPreview: { type: 'fields', items: [{ label: 'Component', value: 'Chart' }] },
    status,
  })
const block = (id: string): UiBlockEntry => ({ id, block: { type: 'Chart', props: {} }, catalogVersion: '1' })

test.each<[string, RunEntry[], boolean, string[], number]>([
  [
    'only the last words before a block leave the run',
    [says(1, 'a'), says(2, 'b'), step('x')],
    true,
    ['text-2', 'x'],
    2,
  ],
  ['words that are still being written stay', [says(1, 'a', true), step('x')], true, ['x'], 2],
  [
    'another step lies between words and block',
    [says(1, 'a'), step('s', 'search'), step('x')],
    true,
    ['x'],
    3,
  ],
  [
    'a block on its way holds its place',
    [says(1, 'a'), step('y', 'render_ui', 'running')],
    true,
    ['text-1', 'y'],
    1,
  ],
  ['a block that never came leaves none', [step('y', 'render_ui', 'running')], false, [], 1],
])('%s', (_, entries, isLive, keys, kept) => {
  const split = splitRunIntoParts(entries, [block('x'), block('z')], isLive)
  expect(split.parts.map(({ key }) => key)).toEqual(keys)
  expect(split.entries).toHaveLength(kept)
  expect(split.unplaced.map(({ id }) => id)).toEqual(keys.includes('x') ? ['z'] : ['x', 'z'])
})
