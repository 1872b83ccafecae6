import { lazy, Suspense } from 'react'
import { afterFirstPaint } from '@/utils/after-first-paint'
import type { RichTextEditorProps } from './rich-text-surface'
import { Skeleton } from '../status/skeleton'

const loadSurface = () => import('./rich-text-surface')

const Surface = lazy(async () => ({ default: (await loadSurface()).RichTextSurface }))

/** The editing library is large, so it loads apart from the pages: when this is called, or at the latest when needed. */
export async function preloadRichTextEditor() {
  await afterFirstPaint()
  await loadSurface().catch(() => {})
}

export const RichTextEditor = (props: RichTextEditorProps) => (
  <Suspense fallback={<Skeleton className="h-44 rounded-lg" />}>
    <Surface {...props} />
  </Suspense>
)
