import type { PatientAudioSource } from '@/services/transcription'

/**
 * How the remote party of a call held in this browser reaches the page. The call plays through the loudspeakers
 * and the microphone hears it; there is one call at a time.
 */
const PATIENT_CAPTURE_KIND = { SPEAKERS: 'speakers' } as const

interface PatientCapture {
  visitId: number
  kind: typeof PATIENT_CAPTURE_KIND.SPEAKERS
}

let current: PatientCapture | null = null
const capturedVisitIds = new Set<number>()

export const getPatientCapture = (visitId: number) => (current?.visitId === visitId ? current : null)

/** Since this page was opened, also when the capture is over. */
export const hadPatientCapture = (visitId: number) => capturedVisitIds.has(visitId)

export function switchToSpeakerMode(visitId: number) {
  capturedVisitIds.add(visitId)
  current = { visitId, kind: PATIENT_CAPTURE_KIND.SPEAKERS }
}

export function releasePatientCapture(visitId: number) {
  if (current?.visitId === visitId) current = null
}

/** What the engine gets for a visit. */
export const createPatientAudioSource = (visitId: number): PatientAudioSource => ({
  meetingTabStream: () => null,
  release: () => releasePatientCapture(visitId),
})
