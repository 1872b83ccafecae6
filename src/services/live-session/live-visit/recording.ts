import { buildTranscriptPayload, type VisitDetail, type VisitUpdate } from '@/services/visits/records'
import { areSameInterruptions, mergeInterruptions } from './merge-interruptions'
import { mergeTranscripts } from './merge-transcripts'
import { liveDurationSeconds, type LiveVisit, type Recording } from './records'
import { linesFor, type OwnWords } from './speaker-numbers'

/**
 * All that a recording has to save. Another part begins in `Recording`, and the compiler asks for the rest: how it is
 * read from a stored visit, joined with what another page or device has, and sent. A part is saved only while it is the
 * very one that `saved` holds, so that nobody has to mark what is new. The notes have an autosave of their own.
 */
export const recordingOf = (live: LiveVisit, now: number): Recording => ({
  transcript: live.transcript,
  duration: liveDurationSeconds(live, now),
  recordingInterruptions: live.recordingInterruptions,
})

export const storedRecording = (visit: VisitDetail): Recording => ({
  transcript: visit.transcription,
  duration: visit.duration,
  recordingInterruptions: visit.recordingInterruptions ?? [],
})

/** Nothing that either side knows gets lost. `saved` is what `stored` has of it. */
export function joinRecordings(stored: Recording, own: Recording & OwnWords) {
  const { transcript, isStored } = mergeTranscripts(
    stored.transcript,
    linesFor(stored, own),
    own.saved?.transcript,
  )
  const recordingInterruptions = mergeInterruptions(stored.recordingInterruptions, own.recordingInterruptions)
  const joined: Recording = {
    transcript,
    duration: Math.max(stored.duration, own.duration),
    recordingInterruptions,
  }
  const saved: Recording = {
    transcript: isStored ? transcript : stored.transcript,
    duration: stored.duration,
    recordingInterruptions: areSameInterruptions(recordingInterruptions, stored.recordingInterruptions)
      ? recordingInterruptions
      : stored.recordingInterruptions,
  }
  return { joined, saved }
}

type Sent = Pick<VisitUpdate, 'transcription' | 'duration' | 'recordingInterruptions'>

const part = <Name extends keyof Recording>(name: Name, send: (value: Recording[Name]) => Sent) => ({
  isSaved: (own: Recording, saved: Recording) => own[name] === saved[name],
  send: (own: Recording) => send(own[name]),
})

const PARTS: { [Name in keyof Recording]: ReturnType<typeof part> } = {
  transcript: part('transcript', (lines) => ({ transcription: buildTranscriptPayload(lines) })),
  duration: part('duration', (duration) => ({ duration })),
  recordingInterruptions: part('recordingInterruptions', (all) => ({ recordingInterruptions: [...all] })),
}

/** All of it, or what `saved` lacks. */
export const toVisitUpdate = (own: Recording, saved?: Recording) =>
  Object.values(PARTS)
    .filter(({ isSaved }) => !saved || !isSaved(own, saved))
    .reduce<Sent>((update, { send }) => ({ ...update, ...send(own) }), {})

/** Also while nobody speaks, the time grows: that alone is no news. */
export const isSameRecording = (one: Recording, other: Recording) =>
  Object.values(PARTS).every(({ isSaved }) => isSaved({ ...one, duration: other.duration }, other))

export const hasUnsavedRecording = (live: LiveVisit) => !isSameRecording(live, live.saved)
