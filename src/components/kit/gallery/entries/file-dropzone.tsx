import { useState } from 'react'
import { FileDropOverlay } from '../../file-drop-overlay'
import { FileDropzone } from '../../file-dropzone'
import { Icons } from '../../icons'
import { useFileDrop } from '../../use-file-drop'
import type { GalleryEntry } from '../entries'

export const entry: GalleryEntry = {
  name: 'FileDropzone',
  group: 'Forms',
  examples: {
    'Drop or browse': () => <Example />,
    Disabled: () => <Example disabled />,
    'Dropping onto any area': DropTarget,
    'While files are dragged over it': () => (
      <div className="relative h-28 max-w-md">
        <FileDropOverlay>Drop to attach to your message</FileDropOverlay>
      </div>
    ),
  },
}

function Example({ disabled }: { disabled?: boolean }) {
  const [summary, setSummary] = useState('PDF or PNG, at most 10 MB')
  return (
    <FileDropzone.Root
      className="max-w-md"
      accept={{ 'application/pdf': ['.pdf'], 'image/png': ['.png'] }}
      maxSize={10_000_000}
      disabled={disabled}
      onFilesChange={(accepted, rejected) =>
        setSummary(`${accepted.length} accepted, ${rejected.length} refused`)
      }
    >
      <FileDropzone.DropArea>
        <Icons.Upload className="size-5" />
        <span className="font-medium text-base-foreground">Drop your files here or click to browse</span>
        <span className="text-xs">{summary}</span>
      </FileDropzone.DropArea>
    </FileDropzone.Root>
  )
}

function DropTarget() {
  const [names, setNames] = useState('nothing yet')
  const { dropHandlers, isDragging } = useFileDrop({
    onDrop: (files) => setNames(files.map((file) => file.name).join(', ')),
  })
  return (
    <div
      {...dropHandlers}
      className="relative max-w-md rounded-xl border border-base-border p-6 text-sm text-base-foreground-muted"
    >
      Drag a file onto this card: {names}
      {isDragging && <FileDropOverlay>Drop to add</FileDropOverlay>}
    </div>
  )
}
