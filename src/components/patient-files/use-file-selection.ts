import { useState } from 'react'

const NOTHING: ReadonlySet<string> = new Set()

/** The chosen files of what is shown; another page, search or filter begins with none. */
export function useFileSelection(shown: string) {
  const [selection, setSelection] = useState({ shown, ids: NOTHING })
  const isCurrent = selection.shown === shown
  if (!isCurrent) setSelection({ shown, ids: NOTHING })
  const selectedIds = isCurrent ? selection.ids : NOTHING
  return {
    selectedIds,
    clearSelection: () => setSelection({ shown, ids: NOTHING }),
    toggleSelected: ({ id }: { id: string }) => {
      const ids = new Set(selectedIds)
      if (!ids.delete(id)) ids.add(id)
      setSelection({ shown, ids })
    },
  }
}
