import type { ReactNode } from 'react'

/** What each renderer gets. It shows `loading` until it has read the content, and `fallback` when it cannot. */
export interface RendererProps {
  blob: Blob
  isCompact: boolean
  /** In pixels; a table takes what it needs. */
  width: number
  loading: ReactNode
  fallback: ReactNode
}
