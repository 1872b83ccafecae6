import { without } from '../../core/world/collection.ts'

/** What a message of a chat holds, as it is stored and sent. */

export type Todo = { content: string; status: 'pending' | 'in_progress' | 'completed' }

type Cell = string | number | boolean | null
export type Column = { key: string; label: string }
export type Row = Record<string, Cell>

export type Block =
  | {
      type: 'Chart'
      props: { kind: 'line' | 'bar' | 'area'; title: string; x_key: string; series: Column[]; data: Row[] }
    }
  | { type: 'Table'; props: { title: string; columns: Column[]; rows: Row[] } }
  | {
      type: 'StatGroup'
      props: { stats: { label: string; value: string | number; delta?: string; hint?: string }[] }
    }
  | {
      type: 'Timeline'
      props: { items: { date: string; title: string; detail?: string; source_id?: string }[] }
    }
  | { type: 'Checklist'; props: { title: string; items: { text: string; checked: boolean }[] } }
  | {
      type: 'Callout'
      props: { tone: 'info' | 'warning' | 'danger' | 'success'; title: string; body: string }
    }
  | { type: 'FileCard'; props: { file_id: string; name: string; mime_type: string; size: number } }

export type UiEntry = { id: string; block: Block; catalog_version: '1' }

export type InputPreview =
  | { type: 'query' | 'text'; text: string }
  | { type: 'code'; language: string | null; text: string }
  | { type: 'fields'; items: { label: string; value: string }[] }

export type ResultPreview =
  | { type: 'text' | 'stdout'; text: string }
  | { type: 'rows'; columns: Column[]; rows: Row[] }
  | { type: 'items'; items: { label: string; detail?: string }[] }
  | { type: 'files'; files: { id?: string; name: string; mime_type?: string; size?: number }[] }

export type TimelineNode = {
  type: 'node'
  node_id: string
  kind: 'skill' | 'tool'
  name: string
  display_text: string
  purpose: string | null
  input_preview: InputPreview | null
  result_preview: ResultPreview | null
  summary: string | null
  status: 'running' | 'ok' | 'error'
  duration_ms: number | null
  start_seq: number
  end_seq: number | null
  started_at: number
}
export type TimelineEntry = TimelineNode | { type: 'narration'; seq: number; text: string; is_open: false }

export type RecordSource = {
  id: string
  kind: 'attachment' | 'chart' | 'data_file' | 'session' | 'other'
  document_id: number | string | null
  session_id: number | null
  label: string
  date: string | null
  page_start: number | null
  page_end: number | null
  section_path: string | null
  ref: string
  passage: string | null
  file_id: string | null
}
export type WebSource = {
  url: string
  domain: string
  title: string | null
  cited: boolean
  curated: boolean
  ref: string | null
  /** Where it is cited without a marker, in code points. */
  positions?: number[]
}
type ConnectorFile = {
  connector: 'google_drive' | 'gmail' | 'dropbox'
  name: string
  url: string
  ref: string | null
}
export type MessageSources = {
  sources: RecordSource[]
  consulted: RecordSource[]
  none: boolean
  dropped: number
  web: WebSource[]
  connector_files: ConnectorFile[]
}

export type SuggestedAction =
  | { kind: 'open_patient_chat'; label: string; patient_id: number; prompt?: string }
  | { kind: 'connect_connector'; label: string; connector: 'google_drive' | 'gmail' | 'dropbox' }
  | { kind: 'share_drive_files'; label: string; file_ids?: string[]; query?: string }

export type ChatFile = { id: string; name: string; mime_type: string; size: number }

export type StoredMessage = {
  id: number
  chat_id: number
  role: 'user' | 'assistant'
  content: string
  finish_reason: 'bounded' | 'complete' | 'error' | 'interrupted' | 'stopped' | null
  error_code: string | null
  llm_provider: string | null
  llm_model: string | null
  sources: MessageSources | null
  ui: UiEntry[]
  suggested_actions: SuggestedAction[]
  files: ChatFile[]
  attachments: { name: string; patient_file_id: string | null }[]
  plan: { todos: Todo[] } | null
  steps: { timeline: TimelineEntry[]; elapsed_ms: number | null; steps_count: number | null } | null
  feedback: { rating: 'up' | 'down'; reason: string | null; comment?: string | null } | null
  handoff: { chat_id: number | null; patient_id: number; patient_name: string } | null
  created_at: string
}

export const newMessage = (
  given: Pick<StoredMessage, 'chat_id' | 'role' | 'content' | 'created_at'> & Partial<StoredMessage>,
): Omit<StoredMessage, 'id'> => ({
  finish_reason: null,
  error_code: null,
  llm_provider: null,
  llm_model: null,
  sources: null,
  ui: [],
  suggested_actions: [],
  files: [],
  attachments: [],
  plan: null,
  steps: null,
  feedback: null,
  handoff: null,
  ...given,
})

export function toMessage({ feedback, ...message }: StoredMessage) {
  const rated = feedback && { rating: feedback.rating, reason: feedback.reason }
  return { ...without(message, 'chat_id'), feedback: rated }
}
