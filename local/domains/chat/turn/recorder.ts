import type { World } from '../../../core/world/world.ts'
import type { StoredMessage, TimelineEntry, TimelineNode } from '../message.ts'
import type { Frame, StepEnd, StepProgress, StepStart } from './frame.ts'

type Parts = Pick<StoredMessage, 'sources' | 'ui' | 'suggested_actions' | 'files' | 'plan'>

/** Writes down what is sent, so that the stored message is what was seen. */
export class Recorder {
  readonly #now: () => number
  readonly #startedAt: number
  readonly #timeline: TimelineEntry[] = []
  readonly #parts: Parts = { sources: null, ui: [], suggested_actions: [], files: [], plan: null }
  #open: { seq: number; text: string } | null = null

  /** `past` is when a turn was held that is written down afterwards. */
  constructor(world: World, past?: number) {
    this.#now = () => past ?? world.clock.now()
    this.#startedAt = this.#now()
  }

  /** What has been said after the last step. */
  get text(): string {
    return this.#open?.text ?? ''
  }

  take({ event, data }: Frame): void {
    if (event === null) this.#open = { seq: this.#open?.seq ?? data.seq, text: this.text + data.token }
    else if (event === 'step') this.#takeStep(data)
    else if (event === 'memory') {
      const display_text = data.scope === 'patient' ? 'Updated patient memory' : 'Updated your memory'
      const start = { node_id: `memory-${data.seq}`, seq: data.seq, kind: 'tool', name: 'remember' } as const
      this.#add({ ...this.#nodeOf({ ...start, display_text }), status: 'ok', end_seq: data.seq })
    } else if (event === 'ui') this.#parts.ui.push(data)
    else if (event === 'files') this.#parts.files.push(...data.files)
    else if (event === 'plan') this.#parts.plan = data
    else if (event === 'sources') this.#parts.sources = data
    else if (event === 'suggested_actions') this.#parts.suggested_actions = data.actions
  }

  get message(): Parts & Pick<StoredMessage, 'content' | 'steps'> {
    const { elapsed_ms, steps_count } = this.figures
    const hasSteps = this.#timeline.length > 0
    return {
      ...this.#parts,
      content: this.text.trim(),
      steps: hasSteps ? { timeline: this.#timeline, elapsed_ms, steps_count } : null,
    }
  }

  get figures(): { elapsed_ms: number; steps_count: number } {
    const steps_count = this.#timeline.filter(({ type }) => type === 'node').length
    return { elapsed_ms: this.#now() - this.#startedAt, steps_count }
  }

  #takeStep(step: StepStart | StepProgress | StepEnd): void {
    if (step.phase === 'start') {
      this.#add(this.#nodeOf(step))
      return
    }
    const { phase, seq, ...change } = step
    const node = this.#timeline.find((entry) => entry.type === 'node' && entry.node_id === step.node_id)
    if (node) Object.assign(node, change, phase === 'end' && { end_seq: seq })
  }

  #add(node: TimelineNode): void {
    if (this.#open) this.#timeline.push({ type: 'narration', ...this.#open, is_open: false })
    this.#open = null
    this.#timeline.push(node)
  }

  #nodeOf({
    seq: start_seq,
    purpose = null,
    input_preview = null,
    ...step
  }: Omit<StepStart, 'phase' | 'purpose' | 'input_preview'> & Partial<StepStart>): TimelineNode {
    const { node_id, kind, name, display_text } = step
    return {
      type: 'node',
      node_id,
      kind,
      name,
      display_text,
      purpose,
      input_preview,
      result_preview: null,
      summary: null,
      status: 'running',
      duration_ms: null,
      start_seq,
      end_seq: null,
      started_at: this.#now(),
    }
  }
}
