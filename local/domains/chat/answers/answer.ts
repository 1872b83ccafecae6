import { createHash } from 'node:crypto'
import type { Fact, Source } from '../facts/fact.ts'
import type {
  Block,
  InputPreview,
  MessageSources,
  RecordSource,
  ResultPreview,
  SuggestedAction,
} from '../message.ts'

export type Step = {
  name: string
  kind?: 'skill' | 'tool'
  /** While it runs, and when it is done. */
  doing: string
  done: string
  purpose?: string
  input?: InputPreview
  result?: ResultPreview
  summary?: string
  fails?: boolean
}

export type ContextItem = {
  type: 'file' | 'patient' | 'project' | 'visit'
  id: number
  available: boolean
  label: string | null
  source: 'attached' | 'library'
}

/** One thing after the other, on the way to the answer. */
export type Beat =
  | { type: 'narration'; text: string }
  | { type: 'step'; step: Step }
  | { type: 'block'; block: Block; doing: string }
  | { type: 'file'; name: string; mime_type: string; text: string }
  | { type: 'memory'; scope: 'patient' | 'clinician'; content: string }

/** What the assistant will do and say. Every statement about the practice goes through `cite`. */
export class Answer {
  readonly context: ContextItem[] = []
  readonly beats: Beat[] = []
  readonly suggestions: SuggestedAction[] = []
  readonly web: MessageSources['web'] = []
  readonly connectorFiles: MessageSources['connector_files'] = []
  /** Worked off along the beats. */
  plan: string[] = []
  text = ''
  finish: 'complete' | 'bounded' = 'complete'
  readonly #cited = new Map<string, RecordSource>()
  readonly #consulted = new Map<string, RecordSource>()

  narrate(text: string): void {
    this.beats.push({ type: 'narration', text })
  }

  step(step: Step): void {
    this.beats.push({ type: 'step', step })
  }

  show(block: Block, doing: string): void {
    this.beats.push({ type: 'block', block, doing })
  }

  /** The statement with the marker of its source, in front of the full stop. */
  cite({ text, source }: Pick<Fact, 'text' | 'source'>): string {
    const marker = ` [${this.refTo(source)}]`
    return /[.!?]$/.test(text) ? text.slice(0, -1) + marker + text.slice(-1) : text + marker
  }

  refTo(source: Source): string {
    const ref = refOf(source.id)
    this.#cited.set(source.id, { ...source, ref })
    return ref
  }

  /** Read, but nothing of it stands in the answer. */
  consult(source: Source): void {
    this.#consulted.set(source.id, { ...source, ref: refOf(source.id) })
  }

  get sources(): MessageSources {
    const sources = [...this.#cited.values()]
    const isCited = ({ session_id, document_id }: RecordSource) =>
      sources.some((cited) => cited.session_id === session_id && cited.document_id === document_id)
    return {
      sources,
      consulted: [...this.#consulted.values()].filter((source) => !isCited(source)),
      none: sources.length === 0,
      dropped: 0,
      web: this.web,
      connector_files: this.connectorFiles,
    }
  }
}

/** Six digits of which the first is a letter: numbers in brackets must stay numbers. */
export function refOf(id: string): string {
  const digits = createHash('sha256').update(id).digest('hex')
  return 'abcdef'.charAt(parseInt(digits.charAt(0), 16) % 6) + digits.slice(1, 6)
}

export const listed = (lines: readonly string[]): string => lines.map((line) => `- ${line}`).join('\n')
