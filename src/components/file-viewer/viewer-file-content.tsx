import { useQuery } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { chatQueries, type ChatFileAddress } from '@/services/assistant'
import { usePatientFileContent, type PatientFileRef } from '@/services/patient-files'
import type { FileContentQuery } from './file-viewer-body'
import type { ViewerFile } from './viewer-file'

type Render = (query: FileContentQuery) => ReactNode
type ViewerFileContentProps = { file: ViewerFile; render: Render }

/** Reads the content of a file, once for all the places that show it. */
export const ViewerFileContent = ({ file: { source }, render }: ViewerFileContentProps) =>
  source.kind === 'chat' ? (
    <ChatFileContent {...source} render={render} />
  ) : (
    <PatientFileContent {...source} render={render} />
  )

const PatientFileContent = ({ patientId, fileId, render }: PatientFileRef & { render: Render }) =>
  render(usePatientFileContent({ patientId, fileId }))

const ChatFileContent = ({ chatId, fileId, render }: ChatFileAddress & { render: Render }) =>
  render(useQuery({ ...chatQueries.file({ chatId, fileId }), staleTime: 'static', gcTime: Infinity }))
