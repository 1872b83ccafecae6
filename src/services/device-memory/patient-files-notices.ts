/*
 * Keeps, for each user id, the notices that user has dismissed, in a store that reaches
 * localStorage. Components read it through the hook, while the dismissing function also works
 * outside React.
 */
import { z } from 'zod'
import { createKeptStore } from '@/utils/storage/kept-store'

export const PATIENT_FILES_NOTICE = {
  conversationOnly: 'conversationOnly',
  savedToPatient: 'savedToPatient',
} as const
export type PatientFilesNotice = keyof typeof PATIENT_FILES_NOTICE

/**
 * Partial, because a user who dismissed one notice has no entry for the other.
 */
const dismissalsSchema = z.record(
  z.string(),
  z.object({ conversationOnly: z.boolean(), savedToPatient: z.boolean() }).partial(),
)
type Dismissals = z.infer<typeof dismissalsSchema>

const usePatientFilesNoticeStore = createKeptStore(
  (): { dismissedByUser: Dismissals } => ({ dismissedByUser: {} }),
  {
    name: 'patient-files-notice-storage',
    kept: { dismissedByUser: dismissalsSchema },
  },
)

/**
 * While the user is unknown, the answer is false.
 */
export const useIsPatientFilesNoticeDismissed = (notice: PatientFilesNotice, userId: number | undefined) =>
  usePatientFilesNoticeStore(
    ({ dismissedByUser }) => userId !== undefined && dismissedByUser[userId]?.[notice] === true,
  )

/**
 * Both levels are spread, so other users and this user's other notice keep their entries.
 */
export const dismissPatientFilesNotice = (notice: PatientFilesNotice, userId: number) =>
  usePatientFilesNoticeStore.setState(({ dismissedByUser }) => ({
    dismissedByUser: { ...dismissedByUser, [userId]: { ...dismissedByUser[userId], [notice]: true } },
  }))
