/** Long enough to reach the button on a slow computer, too. */
const UNDO_MS = 8_000

/** For a notice of something that can be taken back. */
export const undoable = (label: string, undo: () => unknown) => ({
  duration: UNDO_MS,
  action: { label, onClick: () => void undo() },
})
