import { useState } from 'react'
import {
  adjustEdit,
  ANNOTATION_TARGET,
  applyNoteEdits,
  decideEdits,
  EDIT_STATUS,
  editedContentOf,
  getNoteBlocks,
  isHtmlNote,
  isPendingEdit,
  isSameContent,
  reportAnnotationCreated,
  reportEditsApplied,
  reportEditsDecided,
  reportEditsProposed,
  reportProposalFailed,
  reviewableEdits,
  useProposeNoteEdits,
  WHOLE_NOTE,
  type AnnotationDraft,
  type AnnotationQuote,
  type AnnotationTarget,
  type EditDecision,
  type EditReview,
  type NoteContent,
  type NoteEditing,
} from '@/services/notes'
import type { Note } from '@/services/visits'

/**
 * Asks the AI to change a note: an instruction about a selection, a line or the whole note becomes proposed edits,
 * which are reviewed one by one and then handed to the editor. One instruction at a time.
 */

export type AnnotationOutcome =
  | 'empty'
  | 'error'
  /** The note was changed in another way while edits were reviewed. */
  | 'outdated'

/** A note whose edits are on their way. */
export interface ProposalLoading extends Pick<EditReview, 'base' | 'blocks'> {
  /** The blocks that the instruction is about. */
  blockIds: string[]
  quotes: AnnotationQuote[]
}

interface AnnotationRequest {
  instruction: string
  target: AnnotationTarget
}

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
  const { mutateAsync: proposeEdits } = useProposeNoteEdits()
  const [work, setWork] = useState<AnnotationWork>(IDLE)
  const [openBox, setOpenBox] = useState<AnnotationDraft | null>(null)
  /** Kept until it brings edits, to be tried again. */
  const [lastRequest, setLastRequest] = useState<AnnotationRequest | null>(null)

  const content = editedContentOf(note, editing)
  const isBusy = work.status !== 'idle'
  const review = work.status === 'reviewing' ? work.review : null
  if (work.status === 'reviewing' && !isSameContent(work.source, content)) {
    setWork({ status: 'idle', outcome: 'outdated' })
  }

  async function propose({ instruction, target: { target, blockIds, quotes = [] } }: AnnotationRequest) {
    setWork({ status: 'proposing' })
    try {
      const base = await contentAsShown(content)
      const blocks = getNoteBlocks(base)
      const loadingIds = target === ANNOTATION_TARGET.Note ? blocks.map(({ id }) => id) : blockIds
      setWork({ status: 'proposing', loading: { base, blocks, blockIds: loadingIds, quotes } })
      const isFragment = target === ANNOTATION_TARGET.Fragment
      const annotation = { id: 'a1', instruction, target, blockIds, ...(isFragment && { quotes }) }
      const proposed = await proposeEdits({
        ...address,
        annotations: [annotation],
        blocks,
        language: note.outputLanguage,
        noteKind: isHtmlNote(base) ? 'tailored' : 'templated',
      })
      const edits = reviewableEdits(proposed, blocks, !isHtmlNote(base))
      reportEditsProposed(address, { target, editCount: edits.length, instruction })
      if (edits.length === 0) {
        setWork({ status: 'idle', outcome: 'empty' })
        return
      }
      setLastRequest(null)
      setOpenBox(null)
      setWork({ status: 'reviewing', review: { base, blocks, edits, instruction }, source: content })
    } catch (error) {
      reportProposalFailed(address, target, error)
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

  function decide(ids: readonly string[], status: EditDecision, isBulk = false) {
    if (work.status !== 'reviewing') return
    const { review } = work
    const decided = review.edits.filter((edit) => isPendingEdit(edit) && ids.includes(edit.id))
    reportEditsDecided(address, decided, { status, isBulk })
    const edits = decideEdits(review.edits, ids, status)
    if (edits.some(isPendingEdit)) {
      setWork({ ...work, review: { ...review, edits } })
      return
    }
    setWork(IDLE)
    const accepted = edits.filter((edit) => edit.status === EDIT_STATUS.Accepted)
    if (accepted.length === 0) return
    reportEditsApplied(address, accepted, edits.length)
    editing.applyAiEdits(applyNoteEdits(review.base, accepted), [review.instruction])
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
    review: {
      current: review,
      decide: (ids: readonly string[], status: EditDecision) => decide(ids, status),
      decideAll: (status: EditDecision) =>
        decide(
          (review?.edits ?? []).map(({ id }) => id),
          status,
          true,
        ),
      editText: (id: string, text: string) => {
        if (work.status !== 'reviewing') return
        const edits = adjustEdit(work.review.edits, id, text)
        setWork({ ...work, review: { ...work.review, edits } })
      },
    },
  }
}
export type NoteAnnotations = ReturnType<typeof useNoteAnnotations>

/** Blocks have the numbers that they have in the editor, which comes with a large library. */
async function contentAsShown(content: NoteContent): Promise<NoteContent> {
  if (!isHtmlNote(content)) return content
  const { richTextAsShown } = await import('@/components/kit/text/rich-text-html')
  return { ...content, body: richTextAsShown(content.body) }
}
