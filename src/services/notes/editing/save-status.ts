import type { TextKey } from '@/i18n'

export const NOTE_SAVE_STATUS = {
  /** Nothing was typed yet. */
  IDLE: 'idle',
  /** A change waits for its save, or is being saved. */
  SAVING: 'saving',
  SAVED: 'saved',
  /** The backend refused it. */
  FAILED: 'failed',
  /** The backend did not answer; saving goes on by itself. */
  OFFLINE: 'offline',
  TOO_LONG: 'tooLong',
  BLANK_SECTION: 'blankSection',
} as const
export type NoteSaveStatus = (typeof NOTE_SAVE_STATUS)[keyof typeof NOTE_SAVE_STATUS]

export type SaveFailure = 'failed' | 'offline' | 'tooLong' | 'blankSection'

/** What the clinician hears who wants to be done with a note that is not saved. */
export const SAVE_FAILURE_TEXT: Record<SaveFailure, TextKey> = {
  failed: 'noteEditing.saveFailed',
  offline: 'noteEditing.saveOffline',
  tooLong: 'noteEditing.saveTooLong',
  blankSection: 'noteEditing.saveBlankSection',
}
