import { create } from 'zustand'

type UnsavedChangesStore = {
  hasUnsavedNoteChanges: boolean
  setHasUnsavedNoteChanges: (hasUnsavedNoteChanges: boolean) => void
}

/** Tells the whole page to hold back what would interrupt somebody who edits a note. */
const useUnsavedChangesStore = create<UnsavedChangesStore>()((set) => ({
  hasUnsavedNoteChanges: false,
  setHasUnsavedNoteChanges: (hasUnsavedNoteChanges) => set({ hasUnsavedNoteChanges }),
}))

export const useHasUnsavedNoteChanges = () => useUnsavedChangesStore((store) => store.hasUnsavedNoteChanges)
export const { setHasUnsavedNoteChanges } = useUnsavedChangesStore.getState()
