/*
 * Hands one patient down to the components inside a provider, so that they need not pass it along
 * as a prop.
 */
import { createContext, useContext, type ReactNode } from 'react'
import type { Patient } from '@/services/patients'

/**
 * Null means that no provider stands above.
 */
const PatientContext = createContext<Patient | null>(null)

/** Says whom everything inside is about. */
export const PatientProvider = ({ patient, children }: { patient: Patient; children: ReactNode }) => (
  <PatientContext value={patient}>{children}</PatientContext>
)

/**
 * Throws rather than returning null, so callers can use the patient without a check.
 */
export function usePatientContext(): Patient {
  const patient = useContext(PatientContext)
  if (!patient) throw new Error('usePatientContext must be used within a PatientProvider')
  return patient
}
