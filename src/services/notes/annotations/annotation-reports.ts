import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { toErrorClass } from '@/config/backend/failure-class'
import { instructionLengthBucket } from '@/utils/texts/instruction-length'
import { ANNOTATION_TARGET, type AnnotationTargetKind, type NoteAddress } from '../api'
import { EDIT_STATUS, type EditDecision, type ReviewEdit } from './edit-review'

const factsOf = ({ visitId, noteId }: NoteAddress) => ({ visit_id: visitId, note_id: noteId })

const reportedTarget = (target: AnnotationTargetKind) =>
  target === ANNOTATION_TARGET.Fragment ? 'selection' : target

export const reportAnnotationCreated = (address: NoteAddress, target: AnnotationTargetKind) =>
  track(ANALYTICS_EVENT.NOTE_ANNOTATION_CREATED, { ...factsOf(address), target })

export const reportEditsProposed = (
  address: NoteAddress,
  {
    target,
    editCount,
    instruction,
  }: { target: AnnotationTargetKind; editCount: number; instruction: string },
) =>
  track(ANALYTICS_EVENT.NOTE_EDIT_PROPOSED, {
    ...factsOf(address),
    target: reportedTarget(target),
    edit_count: editCount,
    instruction_length_bucket: instructionLengthBucket(instruction.length),
  })

export const reportProposalFailed = (address: NoteAddress, target: AnnotationTargetKind, error: unknown) =>
  track(ANALYTICS_EVENT.NOTE_EDIT_FAILED, {
    ...factsOf(address),
    target: reportedTarget(target),
    error_type: toErrorClass(error),
  })

export function reportEditsDecided(
  address: NoteAddress,
  edits: readonly ReviewEdit[],
  { status, isBulk }: { status: EditDecision; isBulk: boolean },
) {
  const isAccepted = status === EDIT_STATUS.Accepted
  const event = isAccepted ? ANALYTICS_EVENT.NOTE_EDIT_ACCEPTED : ANALYTICS_EVENT.NOTE_EDIT_REJECTED
  for (const { op } of edits) track(event, { ...factsOf(address), op, bulk: isBulk })
}

export const reportEditsApplied = (
  address: NoteAddress,
  accepted: readonly ReviewEdit[],
  proposedCount: number,
) =>
  track(ANALYTICS_EVENT.NOTE_EDITS_APPLIED, {
    ...factsOf(address),
    accepted_count: accepted.length,
    rejected_count: proposedCount - accepted.length,
    adjusted_count: accepted.filter(({ isAdjusted }) => isAdjusted).length,
  })
