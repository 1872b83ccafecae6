import { createKeptStore } from '@/utils/kept-store'

export const PATIENT_FILES_NOTICE = {
  conversationOnly: 'conversationOnly',
  savedToPatient: 'savedToPatient',
} as const
export type PatientFilesNotice = keyof typeof PATIENT_FILES_NOTICE

interface Dismissals {
  dismissedByUser: Record<string, Partial<Record<PatientFilesNotice, true>>>
}

const usePatientFilesNoticeStore = createKeptStore((): Dismissals => ({ dismissedByUser: {} }), {
  name: 'patient-files-notice-storage',
})

export const useIsPatientFilesNoticeDismissed = (notice: PatientFilesNotice, userId: number | undefined) =>
  usePatientFilesNoticeStore(
    ({ dismissedByUser }) => userId !== undefined && dismissedByUser[userId]?.[notice] === true,
  )

export const dismissPatientFilesNotice = (notice: PatientFilesNotice, userId: number) =>
  usePatientFilesNoticeStore.setState(({ dismissedByUser }) => ({
    dismissedByUser: { ...dismissedByUser, [userId]: { ...dismissedByUser[userId], [notice]: true } },
  }))
