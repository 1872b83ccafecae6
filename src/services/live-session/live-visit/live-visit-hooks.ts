/*
 * Selectors through which screens read single values of the live visit store. Most hand out a
 * field as it stands, while the two about interruptions derive theirs from the recorded
 * interruptions or the latest fault, which counts only while the session is interrupted.
 */
import {
  INTERRUPTION_CATEGORY,
  interruptionCategory,
  interruptionDisplayCategory,
} from '@/services/visits/records'
import { useLiveVisitStore } from './live-visit-store'
import { isTakeover } from './takeover-steps'

// Each draws its screen again only when its own value changes.

export const useVisitStatus = () => useLiveVisitStore((live) => live.visitStatus)
export const useLiveVisitId = () => useLiveVisitStore((live) => live.visitId)
/**
 * Compared by reference: a step that copies an unchanged transcript would draw the screen again.
 */
export const useLiveTranscript = () => useLiveVisitStore((live) => live.transcript)
export const usePartialTurn = () => useLiveVisitStore((live) => live.partialTurn)
export const useLivePreviewEnded = () => useLiveVisitStore((live) => live.livePreviewEnded)
export const useCompletionInProgress = () => useLiveVisitStore((live) => live.completionInProgress)
export const useLivePersonalNotes = () => useLiveVisitStore((live) => live.personalNotes)
export const useAutoSaveStatus = () => useLiveVisitStore((live) => live.autoSaveStatus)

/**
 * Closed interruptions count too, so this stays true after the recording has resumed; takeovers
 * are left out whatever their reason.
 */
export const useHasNonMicInterruption = () =>
  useLiveVisitStore((live) =>
    live.recordingInterruptions.some(
      (each) => !isTakeover(each) && interruptionCategory(each.reason) !== INTERRUPTION_CATEGORY.MICROPHONE,
    ),
  )

/** What the open interruption is called on screen. */
export const useInterruptionCategory = () =>
  useLiveVisitStore((live) =>
    interruptionDisplayCategory(
      live.sessionInterrupted && live.latestFault ? interruptionCategory(live.latestFault) : null,
      live.micAccessDenied,
    ),
  )
