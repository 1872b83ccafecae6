import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import type { VisitDetail } from '@/services/visits'
import { getTemplateKind } from '../template-kind'
import { noteGenerationErrorCode } from './failures'

export type CancelReason = 'restarted' | 'left_screen'

interface ReportedRun {
  visitId: number
  templateId: number | null
  /** The visit before the run. */
  visit: VisitDetail | undefined
}

/** The usage events of one run: how it began once, then how it ended. */
export function reportRun({ visitId, templateId, visit }: ReportedRun) {
  const startedAt = performance.now()
  const run = { generation_id: crypto.randomUUID(), visit_id: visitId }
  const template_id = templateId ?? 0
  const templateKind = getTemplateKind(templateId)
  let begun: Promise<string> | undefined

  const begin = () =>
    (begun ??= templateKind.then((template_kind) => {
      track(ANALYTICS_EVENT.NOTE_TEMPLATE_SELECTED, {
        visit_id: visitId,
        template_kind,
        template_id: templateId,
      })
      track(ANALYTICS_EVENT.NOTE_GENERATION_STARTED, {
        ...run,
        template_kind,
        is_regeneration: visit !== undefined && visit.notes.length > 0,
        transcript_duration_seconds: visit?.duration ?? 0,
      })
      return template_kind
    }))

  return {
    opened: () => void begin(),
    async completed(noteId: number | null, visitAfter: VisitDetail | undefined) {
      const latency = Math.round(performance.now() - startedAt)
      const note = visitAfter?.notes.find(({ id }) => id === noteId)
      track(ANALYTICS_EVENT.NOTE_GENERATION_COMPLETED, {
        template_kind: await begin(),
        ...run,
        note_id: noteId,
        generation_latency_ms: latency,
        section_count: note?.sections.length ?? 0,
        is_empty: noteId === null || (note ? isBlankNote(note) : null),
        template_id,
      })
    },
    async cancelled(reason: CancelReason) {
      await begin()
      track(ANALYTICS_EVENT.NOTE_GENERATION_CANCELLED, { ...run, reason })
    },
    async failed(error: unknown) {
      track(ANALYTICS_EVENT.NOTE_GENERATION_FAILED, {
        template_kind: await begin(),
        ...run,
        template_id,
        error_code: noteGenerationErrorCode(error),
      })
    },
  }
}

const isBlankNote = ({ body, sections }: VisitDetail['notes'][number]) =>
  !body?.trim() && sections.every(({ content }) => !content.trim())
