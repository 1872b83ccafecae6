import { createContext, useContext, type ReactNode } from 'react'
import { usePatientFileUploads } from '@/services/file-upload'

const UploadsContext = createContext<ReturnType<typeof usePatientFileUploads> | null>(null)

type PatientFileUploadsProviderProps = { patientId: number; children: ReactNode }

/** Stands around the whole record, so that files go on uploading while another part of it is read. */
export const PatientFileUploadsProvider = ({ patientId, children }: PatientFileUploadsProviderProps) => (
  <UploadsContext value={usePatientFileUploads(patientId)}>{children}</UploadsContext>
)

export function useUploadsOfRecord() {
  const uploads = useContext(UploadsContext)
  if (!uploads) throw new Error('useUploadsOfRecord must be used within a PatientFileUploadsProvider')
  return uploads
}
