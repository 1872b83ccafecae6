import type { ContextItem } from '../answers/answer.ts'
import type {
  Block,
  ChatFile,
  InputPreview,
  MessageSources,
  ResultPreview,
  SuggestedAction,
  Todo,
} from '../message.ts'

/** The events of an answer but for its title and its end, as they are sent. */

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

export type StepProgress = { phase: 'progress'; node_id: string; seq: number; display_text: string }

/** `pause` is the time before it, in frames. */
export type Frame = { pause?: number } & (
  | { event: null; data: { token: string; seq: number } }
  | { event: 'context'; data: { items: ContextItem[] } }
  | { event: 'plan'; data: { todos: Todo[] } }
  | { event: 'step'; data: StepStart | StepProgress | StepEnd }
  | { event: 'memory'; data: { content: string; scope: 'patient' | 'clinician'; seq: number } }
  | { event: 'ui'; data: { id: string; block: Block; catalog_version: '1' } }
  | { event: 'files'; data: { files: ChatFile[] } }
  | { event: 'sources'; data: MessageSources }
  | { event: 'suggested_actions'; data: { actions: SuggestedAction[]; seq: number } }
)
