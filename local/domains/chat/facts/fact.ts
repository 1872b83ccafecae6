import type { RecordSource } from '../message.ts'

export type Source = Omit<RecordSource, 'ref'>

/** A statement of the practice's records, with the place where it stands. */
export type Fact = {
  text: string
  /** The heading under which it stands. */
  heading: string
  source: Source
}

export const newSource = (given: Pick<Source, 'id' | 'kind' | 'label'> & Partial<Source>): Source => ({
  document_id: null,
  session_id: null,
  date: null,
  page_start: null,
  page_end: null,
  section_path: null,
  passage: null,
  file_id: null,
  ...given,
})
