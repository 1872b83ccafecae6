import { expect, test } from 'vitest'
import type { VisitNoteStatus } from '@/services/notes'
import { TRANSCRIPTION_PIPELINE } from '@/services/visits/records'
import { viewNotesPanel } from './notes-panel-tab'

interface Case {
  says: string
  status: VisitNoteStatus
  noteIds?: number[]
  selectedTab?: string
  isColleague?: boolean
  isUploaded?: boolean
  tab: string
}

const cases: Case[] = [
  { says: 'the newest note comes first', status: 'done', noteIds: [4, 7], tab: '7' },
  {
    says: 'a deleted note gives way to the newest',
    status: 'done',
    noteIds: [4],
    selectedTab: '7',
    tab: '4',
  },
  {
    says: 'a first note stays in front while it is written',
    status: 'streaming',
    selectedTab: 'yourNotes',
    tab: 'pending',
  },
  {
    says: 'a long transcription lets the clinician look around',
    status: 'streaming',
    selectedTab: 'yourNotes',
    isUploaded: true,
    tab: 'yourNotes',
  },
  {
    says: 'one more note shows while it is written',
    status: 'streaming',
    noteIds: [4],
    selectedTab: 'pending',
    tab: 'pending',
  },
  {
    says: 'and then the note itself does',
    status: 'done',
    noteIds: [4, 7],
    selectedTab: 'pending',
    tab: '7',
  },
  { says: 'a failure shows by itself', status: 'failed', tab: 'pending' },
  { says: 'deleted notes leave a word', status: 'noNotes', tab: 'noNotes' },
  { says: 'own notes count without a transcript', status: 'empty', tab: 'yourNotes' },
  {
    says: 'a colleague sees no personal notes',
    status: 'noNotes',
    selectedTab: 'yourNotes',
    isColleague: true,
    tab: 'noNotes',
  },
]

test.each(cases)('$says', ({ status, noteIds = [], selectedTab = null, isColleague, isUploaded, tab }) => {
  const transcriptionPipeline = isUploaded ? TRANSCRIPTION_PIPELINE.Uploaded : TRANSCRIPTION_PIPELINE.Realtime
  const view = viewNotesPanel({
    visit: { notes: noteIds.map((id) => ({ id })), transcriptionPipeline },
    status,
    isRecorder: !isColleague,
    editingNoteId: null,
    selectedTab,
  })
  expect(view.activeTab).toBe(tab)
})
