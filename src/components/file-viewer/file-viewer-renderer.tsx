import { CatchBoundary } from '@tanstack/react-router'
import { lazy, Suspense, type ComponentType } from 'react'
import { useMeasuredWidth } from '@/hooks/use-measured-size'
import type { RendererProps } from './renderers/renderer-props'
import type { FileViewerFormat } from './viewer-file'
import { FileViewerLoadFailed, FileViewerLoading, PreviewFailed } from './viewer-states'

/** Each comes with its library when the first file of its kind is opened. */
const RENDERERS: Record<FileViewerFormat, ComponentType<RendererProps>> = {
  image: lazy(async () => ({ default: (await import('./renderers/image-pages')).ImagePages })),
  pdf: lazy(async () => ({ default: (await import('./renderers/pdf-pages')).PdfPages })),
  sheet: lazy(async () => ({ default: (await import('./renderers/sheet-grid')).SheetGrid })),
  text: lazy(async () => ({ default: (await import('./renderers/text-page')).TextPage })),
  word: lazy(async () => ({ default: (await import('./renderers/word-pages')).WordPages })),
}

type FileViewerRendererProps = {
  blob: Blob
  format: FileViewerFormat
  isCompact: boolean
  maxWidth: number
}

export function FileViewerRenderer({ blob, format, isCompact, maxWidth }: FileViewerRendererProps) {
  const [measure, measured] = useMeasuredWidth()
  const Renderer = RENDERERS[format]
  return (
    <div ref={measure} className="w-full">
      {measured > 0 && (
        <CatchBoundary getResetKey={() => format} errorComponent={FileViewerLoadFailed}>
          <Suspense fallback={<FileViewerLoading />}>
            <Renderer
              blob={blob}
              isCompact={isCompact}
              width={Math.min(measured, maxWidth)}
              loading={<FileViewerLoading />}
              fallback={<PreviewFailed />}
            />
          </Suspense>
        </CatchBoundary>
      )}
    </div>
  )
}
