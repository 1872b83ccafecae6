import { expect, test } from 'vitest'
import { randomNumbers } from '@/config/testing/random-numbers'
import type { Answer } from './answer'
import { isTimelineNode } from './timeline'
import { DONE, openStream, request, startEngine, token, type SentFrame } from './turn-fixture'

/** `STREAMS=5000 npx vitest run --project rules random-streams` looks further. */
const STREAMS = Number(process.env.STREAMS ?? 200)

const step = (phase: string, seq: number, node: number, more: object): SentFrame => [
  'step',
  { phase, seq, node_id: `node-${node}`, display_text: phase, ...more },
]

/** A whole answer in which no word stands twice. */
function wholeAnswer(random: (below: number) => number): SentFrame[] {
  let seq = 0
  const next = () => (seq += 1)
  const say = () => Array.from({ length: 2 + random(6) }, () => next()).map((at) => token(`w${at} `, at))
  const act = (node: number): SentFrame[] => [
    step('start', next(), node, { kind: 'tool', name: 'render_ui' }),
    step('progress', next(), node, {}),
    ['ui', { id: `node-${node}`, block: { type: 'Table', props: {} }, catalog_version: '1' }],
    step('end', next(), node, { status: 'ok' }),
  ]
  return [
    ['plan', { todos: [{ content: 'Read', status: 'pending' }] }],
    ...Array.from({ length: random(4) }, (_, node) => [...say(), ...act(node)]).flat(),
    ['memory', { content: 'Likes tea', scope: 'patient', seq: next() }],
    ['files', { files: [{ id: 'a', name: 'a.md', mime_type: 'text/markdown', size: 1 }] }],
    ...say(),
    ['sources', { sources: [], none: true, dropped: 0 }],
    DONE,
  ]
}

/** Frames get lost, arrive twice, change places, or hold something else. */
function damaged(frames: SentFrame[], random: (below: number) => number): SentFrame[] {
  const result = [...frames]
  for (let faults = random(6); faults > 0; faults -= 1) {
    const at = 3 + random(Math.max(1, result.length - 3))
    const frame = result[at]
    if (!frame) continue
    const fault = random(5)
    if (fault === 0) result.splice(at)
    else if (fault === 1) result.splice(at + random(4), 0, frame)
    else if (fault === 2) result.splice(random(result.length), 0, ...result.splice(at, 1))
    else if (fault === 3) result[at] = [frame[0], [null, 7, 'text', { seq: 'x' }][random(4)]]
    else result.splice(at, 1, ['nobody-knows', frame[1]])
  }
  return result
}

function problemsOf({ run, blocks, files }: Answer): string[] {
  const entries = run?.entries ?? []
  const words = entries
    .flatMap((entry) => (isTimelineNode(entry) ? [] : entry.text.split(' ')))
    .filter(Boolean)
  const named = {
    word: words,
    step: entries.filter(isTimelineNode).map(({ nodeId }) => nodeId),
    block: blocks.map(({ id }) => id),
    file: files.map(({ id }) => id),
  }
  return Object.entries(named).flatMap(([kind, names]) =>
    names.filter((name, index) => names.indexOf(name) !== index).map((name) => `${kind} ${name} twice`),
  )
}

test('whatever becomes of a stream, no text shows twice and every run ends', async () => {
  for (let seed = 1; seed <= STREAMS; seed += 1) {
    const random = randomNumbers(seed)
    const frames = damaged(wholeAnswer(random), random)
    const engine = startEngine()
    const problems: string[] = []
    engine.store.subscribe(({ turn }) => {
      if (turn) problems.push(...problemsOf(turn.answer))
    })
    let stream: ReturnType<typeof openStream> | undefined
    const sent = engine.start(
      request({
        send: (_, signal) => {
          stream = openStream(signal)
          return Promise.resolve(stream.answer)
        },
      }),
    )
    await new Promise(setImmediate)
    stream?.send(...frames)
    const end = random(4)
    if (end === 0) stream?.breakOff()
    else if (end === 1) engine.stop()
    else if (end === 2) engine.leave()
    stream?.end()
    await sent
    const { status, turn } = engine.store.getState()
    expect({ seed, problems: problems.slice(0, 3), status, turn }).toEqual({
      seed,
      problems: [],
      status: 'idle',
      turn: null,
    })
  }
}, 600_000)
