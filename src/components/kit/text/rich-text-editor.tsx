import { Suspense } from 'react'
import { afterFirstPaint } from '@/utils/drawing/after-first-paint'
import { loadedApart } from '@/utils/drawing/loaded-apart'
import type { RichTextEditorProps } from './rich-text-surface'
import { Skeleton } from '../status/skeleton'

/** The editing library is large, so it loads apart from the pages: when this is called, or at the latest when needed. */
const surface = loadedApart(async () => (await import('./rich-text-surface')).RichTextSurface)

export const preloadRichTextEditor = () => afterFirstPaint().then(surface.preload)

export const RichTextEditor = (props: RichTextEditorProps) => (
  <Suspense fallback={<Skeleton className="h-44 rounded-lg" />}>
    <surface.Apart {...props} />
  </Suspense>
)
