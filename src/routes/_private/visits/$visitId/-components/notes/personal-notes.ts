import { personalNotesToHtml, personalNotesToText } from '@/services/notes'
import type { VisitDetail } from '@/services/visits'

/** As HTML; empty when nothing can be read in them. */
export const personalNotesOf = ({ personalNotes }: Pick<VisitDetail, 'personalNotes'>) =>
  personalNotes && personalNotesToText(personalNotes).trim() ? personalNotesToHtml(personalNotes.trim()) : ''

export const hasSameText = (one: string, other: string) =>
  personalNotesToText(one) === personalNotesToText(other)
