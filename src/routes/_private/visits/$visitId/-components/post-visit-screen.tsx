/*
 * Lays out a visit after its session: a header, a column of notices for the recorder, and the
 * notes and the transcript as two tabs. The note and the access rights are read here once and
 * passed down, so the header and the notes panel work from the same values. canResume is worked
 * out here too, so that the header, the missing words notice and the transcript agree on whether
 * recording can go on. A column in which no notice renders anything is hidden by its class.
 */
import { useState } from 'react'
import { Icons } from '@/components/kit/foundations/icons'
import { Tabs } from '@/components/kit/data/tabs'
import { MissingWordsNotice } from '@/components/visit/missing-words-notice'
import { t } from '@/i18n'
import { useVisitAccess, useVisitNote } from '@/services/notes'
import {
  isPrerecordedVisit,
  isTranscriptionProcessing,
  isUploadedVisit,
  type VisitDetail,
} from '@/services/visits'
import { ResumeRecordingButton } from './header/resume-recording-button'
import { VisitHeader } from './header/visit-header'
import { VisitSessionInfoCard } from './header/visit-session-info-card'
import { PostVisitNotesPanel } from './notes/post-visit-notes-panel'
import { LateRecording } from './progress/late-recording'
import { SessionEndOffers } from './offers/session-end-offers'
import { CalendarEventSuggestionPanel } from './suggestions/calendar-event-suggestion-panel'
import { PatientSuggestionPanel } from './suggestions/patient-suggestion-panel'
import { FullTranscriptPanel } from './transcript/full-transcript-panel'

/**
 * VisitTab and isVisitTab are both derived from this object, so a tab that is added here is known
 * to the type and to the guard as well.
 */
const VISIT_TAB = { Notes: 'notes', FullTranscript: 'fullTranscript' } as const
type VisitTab = (typeof VISIT_TAB)[keyof typeof VISIT_TAB]

/**
 * The tabs report a plain string. The guard narrows it for setTab, and a value that is none of the
 * tabs is ignored.
 */
const isVisitTab = (value: string): value is VisitTab => Object.values<string>(VISIT_TAB).includes(value)

/** What a session has left behind: its notes and its transcript. */
export function PostVisitScreen({ visit }: { visit: VisitDetail }) {
  // Kept only in this component, so the screen opens on the notes each time it is mounted.
  const [tab, setTab] = useState<VisitTab>(VISIT_TAB.Notes)
  const visitNote = useVisitNote(visit)
  const access = useVisitAccess(visit)
  const isBeingTranscribed = isPrerecordedVisit(visit) && isTranscriptionProcessing(visit)
  // An uploaded visit can't be resumed whatever its status. A prerecorded one is held back only
  // while its transcription is under way.
  const canResume = access.canRecord && !isUploadedVisit(visit) && !isBeingTranscribed

  // The isRecorder check below also decides what runs: for another reader LateRecording isn't
  // mounted, so its effect doesn't pump the upload queue of this device.
  return (
    <div className="mx-auto flex w-full max-w-4xl grow flex-col gap-5 px-4 pb-12 sm:px-8">
      <VisitHeader visit={visit} access={access} visitNote={visitNote} canResume={canResume} />
      {access.isRecorder && (
        <div className="grid gap-3 empty:hidden">
          <MissingWordsNotice
            visitId={visit.id}
            resume={
              canResume && (
                <ResumeRecordingButton
                  isForMissingWords
                  visit={visit}
                  label={t('visits.missingWords.writeDown')}
                />
              )
            }
          />
          <LateRecording visit={visit} />
          <SessionEndOffers visit={visit} />
          <PatientSuggestionPanel visit={visit} />
          <CalendarEventSuggestionPanel visit={visit} />
        </div>
      )}
      <Tabs.Root
        data-between-bars
        variant="segmented"
        className="grow gap-5"
        value={tab}
        onValueChange={(value) => isVisitTab(value) && setTab(value)}
      >
        <div className="flex flex-wrap items-center justify-between gap-x-6 gap-y-3">
          <Tabs.List className="max-sm:w-full">
            <Tabs.Trigger value={VISIT_TAB.Notes}>
              <Icons.ClipboardSignature />
              {t('visits.tabs.notes')}
            </Tabs.Trigger>
            <Tabs.Trigger value={VISIT_TAB.FullTranscript}>
              <Icons.Mic />
              {t('visits.tabs.fullTranscript')}
            </Tabs.Trigger>
          </Tabs.List>
          <VisitSessionInfoCard visit={visit} canEditPatient={access.canEditDetails} />
        </div>
        {/* Stays while it is hidden: an open edit and a note that is being written go on. */}
        <Tabs.Content forceMount value={VISIT_TAB.Notes} className="data-[state=inactive]:hidden">
          <PostVisitNotesPanel visit={visit} access={access} visitNote={visitNote} />
        </Tabs.Content>
        <Tabs.Content value={VISIT_TAB.FullTranscript}>
          <FullTranscriptPanel visit={visit} isRecorder={access.isRecorder} canResume={canResume} />
        </Tabs.Content>
      </Tabs.Root>
    </div>
  )
}
