import { startTransition, useEffect, useRef, useState } from 'react'
import type { Note } from '@/services/visits'
import { whenIdle } from '@/utils/drawing/when-idle'

/** The fields of a shorter note are drawn at once. */
const LONG_NOTE_LETTERS = 5_000
/** A page that is never idle still gets them. */
const LONGEST_WAIT_MS = 2_000

/**
 * Whether the fields of a note stand ready, out of sight, before anybody edits it. To draw and lay out those of a long one
 * takes too long for a press, so it is done while the page has nothing else to do.
 */
export function useEditorAhead({ body, sections }: Note) {
  const editorPlace = useRef<HTMLDivElement>(null)
  const [isDrawn, setIsDrawn] = useState(false)
  const letters = sections.reduce((sum, { content }) => sum + content.length, 0)
  const isWanted = body == null && letters > LONG_NOTE_LETTERS

  useEffect(() => {
    if (!isWanted) return undefined
    // The browser lays out what is out of sight only when it is asked for a size in there.
    const layOut = () => void editorPlace.current?.querySelector('textarea')?.getBoundingClientRect()
    const draw = () => startTransition(() => setIsDrawn(true))
    return whenIdle(isDrawn ? layOut : draw, LONGEST_WAIT_MS)
  }, [isWanted, isDrawn])

  return { editorPlace, isEditorReady: isWanted && isDrawn }
}
