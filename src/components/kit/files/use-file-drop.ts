import type { HTMLAttributes, RefObject } from 'react'
import { useDropzone } from 'react-dropzone'

type FileDropOptions = {
  /** Called with at least one file. */
  onDrop: (files: File[]) => void
  disabled?: boolean
}

type DropHandlers = HTMLAttributes<HTMLElement> & { ref: RefObject<null> }

/** Takes files that are dragged onto an element: `<div {...dropHandlers}>`. */
export function useFileDrop({ onDrop, disabled = false }: FileDropOptions) {
  const { getRootProps, isDragActive } = useDropzone({
    disabled,
    noClick: true,
    noKeyboard: true,
    noPaste: true,
    onDrop: (files) => {
      if (files.length > 0) onDrop(files)
    },
  })
  // The element keeps its own role, and whatever else stands in it works while it takes no files.
  const { role: _role, 'aria-disabled': _isDisabled, ...dropHandlers } = getRootProps<DropHandlers>()
  return { dropHandlers, isDragging: isDragActive }
}
