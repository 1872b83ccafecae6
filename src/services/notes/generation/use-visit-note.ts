import { useEffect, useState } from 'react'
import { useStore } from 'zustand'
import { t } from '@/i18n'
import { useDefaultTemplate } from '@/services/note-templates'
import { isTranscriptionProcessing, type VisitDetail } from '@/services/visits/records'
import { useVisitAccess } from '../visit-access'
import { isReadyForFirstNote, VISIT_NOTE_STATUS, visitNoteStatus } from './note-status'
import { createVisitNoteWriter, TAILORED, type NoteFormat } from './visit-note-writer'

/** The notes of a visit as its page shows them: whether there are any, and what is being done about it. */
export function useVisitNote(visit: VisitDetail) {
  const [writer] = useState(() => createVisitNoteWriter(visit.id))
  const { phase, requested } = useStore(writer.store)
  const { isRecorder } = useVisitAccess(visit)
  const defaultFormat = useDefaultNoteFormat()
  const isTranscribing = isTranscriptionProcessing(visit)
  const startsByItself = isRecorder && defaultFormat !== undefined && isReadyForFirstNote(visit)

  useEffect(() => writer.open(), [writer])
  useEffect(() => {
    if (isTranscribing) writer.transcriptionStarted()
  }, [writer, isTranscribing])
  useEffect(() => {
    if (startsByItself) writer.startByItself(defaultFormat)
  }, [writer, startsByItself, defaultFormat])

  const status = visitNoteStatus(phase, visit, isRecorder)
  const pending = requested ?? defaultFormat ?? TAILORED
  const kind = phase.name === 'failed' ? phase.kind : undefined
  return {
    status,
    isGenerating: status === VISIT_NOTE_STATUS.STREAMING || status === VISIT_NOTE_STATUS.WAITING,
    /** Read it with `useStreamingText`. */
    streamingText: writer.streamingText,
    /** Null for a tailored note. */
    generate: (templateId: number | null, templateName: string | null) =>
      writer.generate({ templateId, templateName }),
    retry: () => writer.generate(pending),
    canRetry: kind !== 'transcriptTooLong',
    errorDescription: kind && t(`visitNote.generationError.${kind}`),
    /** The note that is being written, or would be. */
    pendingNote: {
      isTailored: pending.templateId === null,
      label: pending.templateName ?? t('noteTemplates.enhanced'),
    },
  }
}
export type VisitNote = ReturnType<typeof useVisitNote>

/** The format that the user's notes start in; undefined until it is known. */
function useDefaultNoteFormat(): NoteFormat | undefined {
  const template = useDefaultTemplate()
  return template === undefined ? undefined : formatOf(template)
}

const formatOf = (template: { id: number; name: string | null } | null): NoteFormat =>
  template ? { templateId: template.id, templateName: template.name } : TAILORED
