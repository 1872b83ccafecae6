import { describe, expect, test } from 'vitest'
import type { RunEntry, TimelineNode } from '@/services/assistant'
import { formatDuration } from './format-duration'
import { groupTimeline, narrationLine } from './group-timeline'
import { firstOpening, followRun } from './run-opening'
import { doneStep } from './step-fixture'
import { streamingPhase } from './streaming-phase'

const node = (nodeId: string, name: string, more: Partial<TimelineNode> = {}) =>
  doneStep(nodeId, { name, displayText: name, ...more })
const says = (seq: number, text: string, isOpen = false): RunEntry => ({
  type: 'narration',
  seq,
  text,
  isOpen,
})

test('steps of one tool in a row are one group; of remarks in a row the last one shows', () => {
  const items = groupTimeline([
    says(1, 'First, the record.'),
    says(2, 'Or rather the files.'),
    node('a', 'grep'),
    node('b', 'grep'),
    says(3, '\n2. **Found** it'),
    node('c', 'grep'),
    says(4, ' *** '),
    node('d', 'ls'),
  ])
  const shown = items.map((item) =>
    item.type === 'line' ? item.line : item.nodes.map(({ nodeId }) => nodeId),
  )
  expect(shown).toEqual(['Or rather the files.', ['a', 'b'], 'Found it', ['c'], ['d']])
})

test.each([
  ['## The **plan**\nmore', 'The plan'],
  ['> - `BP`   120/80', 'BP 120/80'],
  ['1.5 mg', '1.5 mg'],
  ['- Two *readings* are >140 in lab_values.csv', 'Two readings are >140 in lab_values.csv'],
  ['> 140 on [both days](https://a.b/c), 15*70*2 mg, ~5', '> 140 on both days, 15*70*2 mg, ~5'],
  ['K 5.9* H, ~~40 mg~~ 20 mg, BP [sitting](120/80)', 'K 5.9* H, ~~40 mg~~ 20 mg, BP [sitting](120/80)'],
  ['| - | - |\n| Dose | 5 mg |', 'Dose | 5 mg |'],
])('a remark is its first line in plain words: %j', (text, line) => {
  expect(narrationLine(text)).toBe(line)
})

test.each([
  [999, '<1 s'],
  [1_000, '1 s'],
  [60_000, '1 min'],
  [65_999, '1 min 5 s'],
  [3_661_000, '61 min 1 s'],
])('%i ms read %s', (durationMs, text) => {
  expect(formatDuration(durationMs)).toBe(text)
})

test.each([
  ['thinking', []],
  ['answering', [says(1, 'Yes', true)]],
  ['working', [node('a', 'ls'), says(1, 'x'.repeat(119), true)]],
  ['answering', [node('a', 'ls'), says(1, 'x'.repeat(120), true)]],
  ['answering', [node('a', 'ls'), says(1, 'Yes\n', true)]],
  ['working', [node('a', 'ls'), says(1, 'x'.repeat(120))]],
] as const)('the assistant is %s', (phase, entries) => {
  expect(streamingPhase(entries)).toBe(phase)
})

describe('the steps of a run', () => {
  const working = { isLive: true, isAnswerStarted: false }
  const answering = { isLive: true, isAnswerStarted: true }
  const over = { isLive: false, isAnswerStarted: false }

  test('open by themselves, and close when the answer starts', () => {
    const atWork = followRun(firstOpening(over), working)
    const atAnswer = followRun(atWork, answering)
    expect([atWork.isOpen, atAnswer.isOpen, followRun(atAnswer, over).isOpen]).toEqual([true, false, false])
  })

  test('stay as the clinician wants them until the next run', () => {
    const chosen = { ...firstOpening(answering), isOpen: true, isChosen: true }
    const atEnd = followRun(chosen, over)
    const nextAnswer = followRun(followRun(atEnd, working), answering)
    expect([atEnd.isOpen, nextAnswer.isOpen]).toEqual([true, false])
  })
})
