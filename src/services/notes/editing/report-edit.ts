import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import type { Note } from '@/services/visits'
import { changeRatioBucket } from '@/utils/texts/change-ratio'
import { noteDisplayText } from '../content/plain-text'
import { isTailoredNote } from '../records'
import { getTemplateKind } from '../template-kind'
import { changedSections, type NoteText } from './note-text'

/** How much of a note the clinician rewrote, without a word of it. */
export async function reportNoteEdited(visitId: number, note: Note, start: NoteText, end: NoteText) {
  const isBody = isTailoredNote(note)
  track(ANALYTICS_EVENT.NOTE_SECTION_EDITED, {
    visit_id: visitId,
    note_id: note.id,
    template_kind: await getTemplateKind(note.noteTemplateId),
    change_ratio_bucket: changeRatioBucket(isBody ? [bodyPair(start, end)] : sectionPairs(start, end)),
    ...(isBody
      ? { editor: 'body' }
      : { editor: 'sections', sections_changed: changedSections(start.sections, end.sections).length }),
  })
}

const bodyPair = (start: NoteText, end: NoteText) => ({
  original: noteDisplayText(start.body, true),
  edited: noteDisplayText(end.body, true),
})

const sectionPairs = (start: NoteText, end: NoteText) =>
  Object.entries({ ...start.sections, ...end.sections }).map(([id, edited]) => ({
    original: start.sections[Number(id)] ?? '',
    edited,
  }))
