/*
 * Shows the ways to hand over files: a drop area with refusals listed below it, a plain button
 * that opens the file chooser, and a card that accepts drops. The drop overlay is also drawn by
 * itself, so it can be seen without dragging. Files stay in the browser: at most their names are
 * shown.
 */
import { useRef, useState } from 'react'
import { Button } from '../../actions/button'
import { FileDropOverlay } from '../../files/file-drop-overlay'
import { FileDropzone, useFileDropzoneContext } from '../../files/file-dropzone'
import { FormError } from '../../forms/form-error'
import { HiddenFileInput } from '../../files/hidden-file-input'
import { Icons } from '../../foundations/icons'
import { useFileDrop } from '../../files/use-file-drop'
import type { GalleryEntry } from '../entries'
import { Row } from '../row'

export const entry: GalleryEntry = {
  name: 'FileDropzone',
  group: 'Forms',
  examples: {
    'Drop or browse': () => <Example />,
    Disabled: () => <Example disabled />,
    'From a button': () => (
      <Row>
        <BrowseButton />
      </Row>
    ),
    'Dropping onto any area': DropTarget,
    'While files are dragged over it': () => (
      <div className="relative h-28 max-w-md">
        <FileDropOverlay>Drop to attach to your message</FileDropOverlay>
      </div>
    ),
  },
}

/**
 * The limit is in bytes, 10,000,000, and must agree with the "10 MB" written in the text.
 * `Refusals` has to sit inside the root, since it reads the dropzone's context.
 */
function Example({ disabled }: { disabled?: boolean }) {
  return (
    <FileDropzone.Root
      className="max-w-md"
      accept={{ 'application/pdf': ['.pdf'], 'image/png': ['.png'] }}
      maxSize={10_000_000}
      disabled={disabled}
    >
      <FileDropzone.DropArea>
        <Icons.Upload className="size-5" />
        <span className="font-medium text-base-foreground">Drop your files here or click to browse</span>
        <span className="text-xs">PDF or PNG, at most 10 MB</span>
      </FileDropzone.DropArea>
      <Refusals />
    </FileDropzone.Root>
  )
}

function Refusals() {
  const { fileRejections, errorMessages } = useFileDropzoneContext()
  // Goes through the messages, not the files, so each error code shows once: two files refused for
  // the same reason give one line. With no refusals the list is empty and nothing is drawn.
  return Object.entries(errorMessages)
    .filter(([code]) => fileRejections.some(({ errors }) => errors.some((error) => error.code === code)))
    .map(([code, message]) => <FormError key={code} errorMessage={message} />)
}

function BrowseButton() {
  // The button opens the chooser by clicking the hidden input through this ref, which is null
  // until the input is mounted. When a change leaves no file, the button's text falls back to the
  // starting prompt.
  const input = useRef<HTMLInputElement>(null)
  const [name, setName] = useState('Choose a picture')
  return (
    <>
      <Button variant="secondary" PrefixIcon={<Icons.Upload />} onClick={() => input.current?.click()}>
        {name}
      </Button>
      <HiddenFileInput
        ref={input}
        accept="image/*"
        onChange={(event) => setName(event.target.files?.[0]?.name ?? 'Choose a picture')}
      />
    </>
  )
}

function DropTarget() {
  const [names, setNames] = useState('nothing yet')
  // Each drop replaces the previous names: a.pdf and b.png show as "a.pdf, b.png". The handlers go
  // on the card, and its `relative` class lets the overlay be placed against the card while
  // `isDragging` is true.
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
