import { randomUUID } from 'node:crypto'
import type { World } from '../../../core/world/world.ts'
import type { Answer, Beat, ContextItem, Step } from '../answers/answer.ts'
import type {
  Block,
  ChatFile,
  InputPreview,
  MessageSources,
  ResultPreview,
  SuggestedAction,
  Todo,
} from '../stored.ts'

export type StepStart = {
  phase: 'start'
  node_id: string
  seq: number
  kind: 'skill' | 'tool'
  name: string
  display_text: string
  purpose: string | null
  input_preview: InputPreview | null
}
export type StepEnd = {
  phase: 'end'
  node_id: string
  seq: number
  status: 'ok' | 'error'
  display_text: string
  summary: string | null
  result_preview: ResultPreview | null
  duration_ms: number
}

export type Frame = { pause?: number } & (
  | { event: null; data: { token: string; seq: number } }
  | { event: 'context'; data: { items: ContextItem[] } }
  | { event: 'plan'; data: { todos: Todo[] } }
  | { event: 'step'; data: StepStart | StepEnd }
  | { event: 'memory'; data: { content: string; scope: 'patient' | 'clinician'; seq: number } }
  | { event: 'ui'; data: { id: string; block: Block; catalog_version: '1' } }
  | { event: 'files'; data: { files: ChatFile[] } }
  | { event: 'sources'; data: MessageSources }
  | { event: 'suggested_actions'; data: { actions: SuggestedAction[]; seq: number } }
)

// Measured in frames, so that a quick test has quick steps.
const STEP_PAUSE = 24

/** Everything that is sent of an answer, in its order, but for its end. */
export function* framesOf(world: World, answer: Answer, chatId: number): Generator<Frame> {
  let seq = 0
  const next = () => (seq += 1)
  const nodeId = () => `node-${seq + 1}`

  function* say(text: string): Generator<Frame> {
    for (const token of tokensOf(text)) yield { event: null, data: { token, seq: next() } }
  }
  function* run(step: Step, id = nodeId(), during: Frame[] = []): Generator<Frame> {
    const { kind = 'tool', name, doing, done, purpose = null, input = null } = step
    const start = { phase: 'start', node_id: id, seq: next(), kind, name, display_text: doing } as const
    yield { event: 'step', data: { ...start, purpose, input_preview: input } }
    yield* during
    const end = {
      phase: 'end',
      node_id: id,
      seq: next(),
      status: step.fails ? 'error' : 'ok',
      display_text: done,
    } as const
    const { summary = null, result: result_preview = null } = step
    const duration_ms = STEP_PAUSE * world.settings.pace_ms
    yield { event: 'step', data: { ...end, summary, result_preview, duration_ms }, pause: STEP_PAUSE }
  }
  function* act(beat: Beat): Generator<Frame> {
    if (beat.type === 'narration') yield* say(beat.text)
    else if (beat.type === 'step') yield* run(beat.step)
    else if (beat.type === 'memory') {
      yield { event: 'memory', data: { content: beat.content, scope: beat.scope, seq: next() } }
    } else if (beat.type === 'block') yield* show(beat.block, beat.doing)
    else {
      const file = storeFile(world, chatId, beat)
      const step = { name: 'write_file', doing: `Writing ${file.name}`, done: `Wrote ${file.name}` }
      yield* run({ ...step, result: { type: 'files', files: [file] } })
      yield { event: 'files', data: { files: [file] } }
      const { id: file_id, ...shown } = file
      yield* show({ type: 'FileCard', props: { file_id, ...shown } }, 'Preparing the file')
    }
  }
  function* show(block: Block, doing: string): Generator<Frame> {
    const id = nodeId()
    const input: InputPreview = { type: 'fields', items: [{ label: 'Component', value: block.type }] }
    const ui: Frame = { event: 'ui', data: { id, block, catalog_version: '1' }, pause: STEP_PAUSE }
    yield* run({ name: 'render_ui', doing, done: `Showed a ${NAMES[block.type]}`, input }, id, [ui])
  }

  if (answer.context.length > 0) yield { event: 'context', data: { items: answer.context } }
  for (const [index, beat] of answer.beats.entries()) {
    if (answer.plan.length > 0) yield { event: 'plan', data: { todos: planAt(answer, index) } }
    yield* act(beat)
  }
  if (answer.plan.length > 0) {
    yield { event: 'plan', data: { todos: planAt(answer, answer.beats.length) } }
  }
  yield* say(answer.text)
  yield { event: 'sources', data: answer.sources }
  if (answer.suggestions.length > 0) {
    yield { event: 'suggested_actions', data: { actions: answer.suggestions, seq: next() } }
  }
}

const NAMES: Record<Block['type'], string> = {
  Chart: 'chart',
  Table: 'table',
  StatGroup: 'row of figures',
  Timeline: 'timeline',
  Checklist: 'checklist',
  Callout: 'note',
  FileCard: 'file',
}

/** The plan is worked off along the beats; one that was cut short stays at its third step. */
function planAt({ plan, beats, finish }: Answer, beat: number): Todo[] {
  const reachable = finish === 'bounded' ? plan.length - 1.5 : plan.length
  const done = Math.floor((beat / beats.length) * reachable)
  return plan.map((content, index) => ({
    content,
    status: index < done ? 'completed' : index === done ? 'in_progress' : 'pending',
  }))
}

const LONG_TEXT = 10_000

/** Models write in pieces that respect neither words nor markers. */
const tokensOf = (text: string): string[] =>
  text.match(text.length > LONG_TEXT ? /\s*(?:\S+\s+){1,5}\S{0,7}/g : /\s*\S{1,7}/g) ?? []

function storeFile(
  world: World,
  chat_id: number,
  { name, mime_type, text }: Extract<Beat, { type: 'file' }>,
): ChatFile {
  const chat = world.collection('chats').get(chat_id)
  const id = randomUUID()
  const file = { id, name, mime_type, size: Buffer.byteLength(text) }
  world.collection('chat_files').put({ ...file, chat_id, text })
  if (chat?.patient_id) {
    const { user_id, patient_id, title: chat_title } = chat
    const created_at = world.clock.time()
    world
      .collection('patient_chat_files')
      .put({ ...file, user_id, patient_id, chat_id, chat_title, created_at })
  }
  return file
}
