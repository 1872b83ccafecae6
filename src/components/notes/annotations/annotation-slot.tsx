import { createContext, use, type ReactNode } from 'react'

/** The box that stands under a section's text instead of over the note. */
export const InlineBoxContext = createContext<{ sectionId: number; box: ReactNode } | null>(null)

/** Where an instruction about a section is written; takes no room before. */
export function AnnotationSlot({ sectionId }: { sectionId: number }) {
  const inline = use(InlineBoxContext)
  return (
    <div data-ai-slot={sectionId} className="empty:hidden">
      {inline?.sectionId === sectionId && inline.box}
    </div>
  )
}
