import { useState } from 'react'
import {
  editedContentOf,
  isSameContent,
  reportAnnotationCreated,
  reportProposalFailed,
  WHOLE_NOTE,
  type AnnotationDraft,
  type EditReview,
  type NoteContent,
  type NoteEditing,
} from '@/services/notes'
import type { Note } from '@/services/visits'
import {
  useRequestEdits,
  prepareProposal,
  type AnnotationRequest,
  type ProposalLoading,
} from './request-edits'
import { reviewControls } from './review-controls'

/**
 * Asks the AI to change a note: an instruction about a selection, a line or the whole note becomes proposed edits,
 * which are reviewed one by one and then handed to the editor. One instruction at a time.
 */

export type AnnotationOutcome =
  | 'empty'
  | 'error'
  /** The note was changed in another way while edits were reviewed. */
  | 'outdated'

type AnnotationWork =
  | { status: 'idle'; outcome?: AnnotationOutcome }
  | { status: 'proposing'; loading?: ProposalLoading }
  /** `source` is the text that the edits were made for. */
  | { status: 'reviewing'; review: EditReview; source: NoteContent }

const IDLE: AnnotationWork = { status: 'idle' }

interface NoteAnnotationsProps {
  note: Note
  editing: NoteEditing
  visitId: number
}

export function useNoteAnnotations({ note, editing, visitId }: NoteAnnotationsProps) {
  const address = { visitId, noteId: note.id }
  const requestEdits = useRequestEdits(note, address)
  const [work, setWork] = useState<AnnotationWork>(IDLE)
  const [openBox, setOpenBox] = useState<AnnotationDraft | null>(null)
  /** Kept until it brings edits, to be tried again. */
  const [lastRequest, setLastRequest] = useState<AnnotationRequest | null>(null)

  const content = editedContentOf(note, editing)
  const isBusy = work.status !== 'idle'
  if (work.status === 'reviewing' && !isSameContent(work.source, content)) {
    setWork({ status: 'idle', outcome: 'outdated' })
  }

  async function propose(request: AnnotationRequest) {
    setWork({ status: 'proposing' })
    try {
      const loading = await prepareProposal(request.target, content)
      setWork({ status: 'proposing', loading })
      const review = await requestEdits(request, loading)
      if (review.edits.length === 0) {
        setWork({ status: 'idle', outcome: 'empty' })
        return
      }
      setLastRequest(null)
      setOpenBox(null)
      setWork({ status: 'reviewing', review, source: content })
    } catch (error) {
      reportProposalFailed(address, request.target.target, error)
      setWork({ status: 'idle', outcome: 'error' })
    }
  }

  /** Whether the instruction was taken. */
  function send(text: string, target = WHOLE_NOTE): boolean {
    const instruction = text.trim()
    if (!instruction || isBusy) return false
    const request = { instruction, target }
    reportAnnotationCreated(address, target.target)
    setLastRequest(request)
    void propose(request)
    return true
  }

  return {
    isBusy,
    /** The box in which an instruction is written. */
    prompt: {
      current: openBox,
      open: (draft: AnnotationDraft) => {
        if (isBusy) return
        setWork(IDLE)
        setOpenBox(draft)
      },
      close: () => setOpenBox(null),
      /** The box stays open until there are edits. */
      submit: (instruction: string) => openBox && send(instruction, openBox),
    },
    proposal: {
      isProposing: work.status === 'proposing',
      loading: work.status === 'proposing' ? work.loading : undefined,
      outcome: work.status === 'idle' ? work.outcome : undefined,
      /** About the whole note. */
      send: (instruction: string) => {
        if (send(instruction)) setOpenBox(null)
      },
      retry: () => {
        if (lastRequest && !isBusy) void propose(lastRequest)
      },
    },
    review: reviewControls({
      review: work.status === 'reviewing' ? work.review : null,
      address,
      editing,
      onChange: (review) => setWork((now) => (now.status === 'reviewing' ? { ...now, review } : now)),
      onEnd: () => setWork(IDLE),
    }),
  }
}
export type NoteAnnotations = ReturnType<typeof useNoteAnnotations>
