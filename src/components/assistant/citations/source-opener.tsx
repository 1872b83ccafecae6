/*
 * Opens cited sources for the components below a provider. A source is first resolved to a target,
 * with the patient from the context; the target then goes to a new browser tab, to the file viewer
 * that the provider itself draws, or to a route of the app. The hooks at the end tell a component
 * whether a source leads anywhere, and give a chip with one source a function that opens it.
 */
import { linkOptions, useNavigate } from '@tanstack/react-router'
import { createContext, use, useState, type ReactNode } from 'react'
import { FileViewerDialog } from '@/components/file-viewer/file-viewer-dialog'
import type { ViewerFile } from '@/components/file-viewer/viewer-file'
import type { NamedSource } from './patient-file-names'
import { resolveSourceLink, type SourceTarget } from './source-target'

interface SourceOpener {
  /** Null where nobody can open sources. */
  open: ((target: SourceTarget) => void) | null
  /** The patient whom the chat is about. */
  patientId: number | null
}

/**
 * Outside a provider these values hold, so a chip gets no direct opener there.
 */
const SourceOpenerContext = createContext<SourceOpener>({ open: null, patientId: null })

export const useSourceOpener = () => use(SourceOpenerContext)

type SourceOpenerProviderProps = { patientId: number | null; children: ReactNode }

/** Lets everything within open the sources that it shows. */
export function SourceOpenerProvider({ patientId, children }: SourceOpenerProviderProps) {
  const navigate = useNavigate()
  // The viewer shows whatever file is set here; null stands for no file, and closing sets it back.
  const [viewedFile, setViewedFile] = useState<ViewerFile | null>(null)

  function open(target: SourceTarget) {
    // With "noopener" the new page gets no handle on this window, and "noreferrer" keeps the
    // address of this one from it.
    if (target.type === 'url') window.open(target.url, '_blank', 'noopener,noreferrer')
    else if (target.type === 'patientFile') setViewedFile(patientFileViewerInput(target))
    else void navigate(routeOf(target))
  }

  return (
    <SourceOpenerContext value={{ open, patientId }}>
      {children}
      <FileViewerDialog file={viewedFile} onClose={() => setViewedFile(null)} />
    </SourceOpenerContext>
  )
}

const patientFileViewerInput = ({
  file: { id, mimeType, name },
  patientId,
}: Extract<SourceTarget, { type: 'patientFile' }>): ViewerFile => ({
  mimeType,
  name,
  source: { kind: 'patient', fileId: id, patientId },
})

/** The page of a session or of a patient's data. */
export const routeOf = (target: Extract<SourceTarget, { type: 'session' | 'chart' }>) =>
  target.type === 'session'
    ? linkOptions({ to: '/visits/$visitId', params: { visitId: String(target.visitId) } })
    : linkOptions({
        to: '/patients/$patientId',
        params: { patientId: target.patientId },
        search: { tab: 'patient-data' },
      })

/**
 * The answer depends on the patient too: a web page has a target without one, a chart does not.
 */
export function useIsOpenableSource(source: NamedSource): boolean {
  const { patientId } = useSourceOpener()
  return resolveSourceLink(source, patientId) !== null
}

/** Opens the only source of a chip; null when there are more, or when it cannot be opened. */
export function useDirectSourceOpener(sources: readonly NamedSource[]): (() => void) | null {
  const { open, patientId } = useSourceOpener()
  const [source] = sources
  // An empty list leaves the source undefined, which ends in null just as two sources do.
  const target = source && sources.length === 1 ? resolveSourceLink(source, patientId) : null
  return open && target ? () => open(target) : null
}
