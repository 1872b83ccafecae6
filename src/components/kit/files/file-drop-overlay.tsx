import type { ReactNode } from 'react'
import { Icons } from '../foundations/icons'

/** Laid over its nearest positioned ancestor while files are dragged onto it. */
export function FileDropOverlay({ children }: { children: ReactNode }) {
  return (
    <div
      data-slot="file-drop-overlay"
      className="pointer-events-none absolute inset-0 z-20 flex animate-fade-in items-center justify-center gap-2 rounded-xl border-2 border-dashed border-brand-ring bg-brand-background-subtle/90 p-4 text-sm font-medium text-brand-foreground-subtle"
    >
      <Icons.Upload className="size-5 shrink-0" />
      {children}
    </div>
  )
}
