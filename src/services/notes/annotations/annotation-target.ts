import { ANNOTATION_TARGET, type AnnotationQuote, type AnnotationTargetKind } from '../api'

/** The longest instruction, in characters. */
export const ANNOTATION_INSTRUCTION_MAX_LENGTH = 2_000

/** What an instruction is about. */
export interface AnnotationTarget {
  target: AnnotationTargetKind
  /** In the order of the note; none for the whole note. */
  blockIds: string[]
  /** The selected words; only for a fragment. */
  quotes?: AnnotationQuote[]
}

export const WHOLE_NOTE: AnnotationTarget = { target: ANNOTATION_TARGET.Note, blockIds: [] }

/** An instruction about to be written, and where its box opens. */
export interface AnnotationDraft extends AnnotationTarget {
  /** Pixels from the corner of the annotation layer. */
  position: { x: number; y: number; isAbove: boolean }
  /** The section under whose text the box stands. Without it the box floats. */
  sectionId?: number
}
