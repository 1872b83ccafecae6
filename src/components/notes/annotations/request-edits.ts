import {
  ANNOTATION_TARGET,
  getNoteBlocks,
  isHtmlNote,
  reportEditsProposed,
  reviewableEdits,
  useProposeNoteEdits,
  type AnnotationQuote,
  type AnnotationTarget,
  type EditReview,
  type NoteAddress,
  type NoteBlock,
  type NoteContent,
} from '@/services/notes'
import type { Note } from '@/services/visits'

export interface AnnotationRequest {
  instruction: string
  target: AnnotationTarget
}

/** A note whose edits are on their way. */
export interface ProposalLoading {
  base: NoteContent
  blocks: NoteBlock[]
  /** The blocks that the instruction is about. */
  blockIds: string[]
  quotes: AnnotationQuote[]
}

/** The note as it is shown, and which of its blocks the instruction is about. */
export async function prepareProposal(
  { target, blockIds, quotes = [] }: AnnotationTarget,
  content: NoteContent,
): Promise<ProposalLoading> {
  const base = await contentAsShown(content)
  const blocks = getNoteBlocks(base)
  const isWholeNote = target === ANNOTATION_TARGET.Note
  return { base, blocks, blockIds: isWholeNote ? blocks.map(({ id }) => id) : blockIds, quotes }
}

/** Blocks have the numbers that they have in the editor, which comes with a large library. */
async function contentAsShown(content: NoteContent): Promise<NoteContent> {
  if (!isHtmlNote(content)) return content
  const { richTextAsShown } = await import('@/components/kit/text/rich-text-html')
  return { ...content, body: richTextAsShown(content.body) }
}

/** Asks the AI for edits, and gives those that can be reviewed; there may be none. */
export function useRequestEdits(note: Note, address: NoteAddress) {
  const { mutateAsync: proposeEdits } = useProposeNoteEdits()

  return async (
    { instruction, target: { target, blockIds, quotes = [] } }: AnnotationRequest,
    { base, blocks }: ProposalLoading,
  ): Promise<EditReview> => {
    const isFragment = target === ANNOTATION_TARGET.Fragment
    const proposed = await proposeEdits({
      ...address,
      annotations: [{ id: 'a1', instruction, target, blockIds, ...(isFragment && { quotes }) }],
      blocks,
      language: note.outputLanguage,
      noteKind: isHtmlNote(base) ? 'tailored' : 'templated',
    })
    const edits = reviewableEdits(proposed, blocks, !isHtmlNote(base))
    reportEditsProposed(address, { target, editCount: edits.length, instruction })
    return { base, blocks, edits, instruction }
  }
}
