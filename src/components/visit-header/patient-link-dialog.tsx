import { createContext, use, useState, type ReactNode } from 'react'
import { LinkPatientDialog } from './link-patient-dialog'

type PatientLink = {
  openPatientLinkDialog: (visitId: number, isChangingPatient: boolean) => void
  /** Where analytics says that a patient was linked. */
  surface: string
}

const PatientLinkContext = createContext<PatientLink | null>(null)

export function usePatientLinkDialog(): PatientLink {
  const link = use(PatientLinkContext)
  if (!link) throw new Error('usePatientLinkDialog must be used within a PatientLinkDialogProvider')
  return link
}

/** One dialog for all visits of a screen. */
export function PatientLinkDialogProvider({ surface, children }: { surface: string; children: ReactNode }) {
  const [request, setRequest] = useState<{ visitId: number; isChangingPatient: boolean } | null>(null)
  return (
    <PatientLinkContext
      value={{
        surface,
        openPatientLinkDialog: (visitId, isChangingPatient) => setRequest({ visitId, isChangingPatient }),
      }}
    >
      {children}
      {request && (
        <LinkPatientDialog
          key={request.visitId}
          {...request}
          surface={surface}
          onClose={() => setRequest(null)}
        />
      )}
    </PatientLinkContext>
  )
}
