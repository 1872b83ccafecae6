import type { World } from '../../../core/world/world.ts'
import type { Answer, Beat, Step } from '../answers/answer.ts'
import type { Block, InputPreview, Todo } from '../message.ts'
import type { Frame } from './frame.ts'
import { storeFile } from './written-file.ts'

// Measured in frames, so that a quick test has quick steps.
const STEP_PAUSE = 12

/** Everything that is sent of an answer, in its order, but for its title and its end. */
export function* framesOf(world: World, answer: Answer, chatId: number): Generator<Frame> {
  const writer = new FrameWriter(world, chatId)
  if (answer.context.length > 0) yield { event: 'context', data: { items: answer.context } }
  for (const [index, beat] of answer.beats.entries()) {
    yield* planAt(answer, index)
    yield* writer.act(beat)
  }
  yield* planAt(answer, answer.beats.length)
  yield* writer.say(answer.text)
  yield { event: 'sources', data: answer.sources }
  if (answer.suggestions.length > 0) {
    yield { event: 'suggested_actions', data: { actions: answer.suggestions, seq: writer.next() } }
  }
}

/** The plan is worked off along the beats; one that was cut short stays at its third step. */
function* planAt({ plan, beats, finish }: Answer, beat: number): Generator<Frame> {
  if (plan.length === 0) return
  const reachable = finish === 'bounded' ? plan.length - 1.5 : plan.length
  const done = Math.floor((beat / Math.max(1, beats.length)) * reachable)
  const statusOf = (index: number): Todo['status'] =>
    index < done ? 'completed' : index === done ? 'in_progress' : 'pending'
  yield {
    event: 'plan',
    data: { todos: plan.map((content, index) => ({ content, status: statusOf(index) })) },
  }
}

const BLOCK_NAMES: Record<Block['type'], string> = {
  Chart: 'chart',
  Table: 'table',
  StatGroup: 'row of figures',
  Timeline: 'timeline',
  Checklist: 'checklist',
  Callout: 'note',
  FileCard: 'file',
}

/** Numbers what it writes, over the whole turn. */
class FrameWriter {
  readonly #world: World
  readonly #chatId: number
  #seq = 0

  constructor(world: World, chatId: number) {
    this.#world = world
    this.#chatId = chatId
  }

  next(): number {
    this.#seq += 1
    return this.#seq
  }

  *say(text: string): Generator<Frame> {
    for (const token of tokensOf(text)) yield { event: null, data: { token, seq: this.next() } }
  }

  *act(beat: Beat): Generator<Frame> {
    if (beat.type === 'narration') yield* this.say(beat.text)
    else if (beat.type === 'step') yield* this.#run(beat.step)
    else if (beat.type === 'block') yield* this.#show(beat.block, beat.doing)
    else if (beat.type === 'file') yield* this.#write(beat)
    else yield { event: 'memory', data: { content: beat.content, scope: beat.scope, seq: this.next() } }
  }

  *#run({ kind = 'tool', name, doing, done, ...step }: Step, during: Frame[] = []): Generator<Frame> {
    const seq = this.next()
    const node_id = `node-${seq}`
    const {
      purpose = null,
      input: input_preview = null,
      summary = null,
      result: result_preview = null,
    } = step
    const start = { phase: 'start', node_id, seq, kind, name, display_text: doing } as const
    yield { event: 'step', data: { ...start, purpose, input_preview } }
    if (summary) {
      const progress = { phase: 'progress', node_id, seq: this.next() } as const
      yield { event: 'step', data: { ...progress, display_text: `${doing}: ${summary}` }, pause: STEP_PAUSE }
    }
    yield* during
    const status = step.fails ? 'error' : 'ok'
    const end = { phase: 'end', node_id, seq: this.next(), status, display_text: done } as const
    const duration_ms = (summary ? 2 : 1) * STEP_PAUSE * this.#world.settings.pace_ms
    yield { event: 'step', data: { ...end, summary, result_preview, duration_ms }, pause: STEP_PAUSE }
  }

  /** The block has the id of the step that makes it. */
  *#show(block: Block, doing: string): Generator<Frame> {
    const input: InputPreview = { type: 'fields', items: [{ label: 'Component', value: block.type }] }
    const id = `node-${this.#seq + 1}`
    const ui: Frame = { event: 'ui', data: { id, block, catalog_version: '1' }, pause: STEP_PAUSE }
    const done = `Showed a ${BLOCK_NAMES[block.type]}`
    yield* this.#run({ name: 'render_ui', doing, done, input }, [ui])
  }

  *#write(beat: Extract<Beat, { type: 'file' }>): Generator<Frame> {
    const file = storeFile(this.#world, this.#chatId, beat)
    const step = { name: 'write_file', doing: `Writing ${file.name}`, done: `Wrote ${file.name}` }
    yield* this.#run({ ...step, result: { type: 'files', files: [file] } })
    yield { event: 'files', data: { files: [file] } }
    const { id: file_id, ...shown } = file
    yield* this.#show({ type: 'FileCard', props: { file_id, ...shown } }, 'Preparing the file')
  }
}

const LONG_TEXT = 10_000

/** Models write in pieces that respect neither words nor markers. */
const tokensOf = (text: string): string[] =>
  text.match(text.length > LONG_TEXT ? /\s*(?:\S+\s+){1,5}\S{0,7}/g : /\s*\S{1,7}/g) ?? []
