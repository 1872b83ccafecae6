import type { ComponentProps } from 'react'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { FileDropzone } from './file-dropzone'
import { useFileDrop } from './use-file-drop'

const pdf = new File(['%PDF'], 'labs.pdf', { type: 'application/pdf' })
const untyped = new File(['%PDF'], 'scan.pdf')
const text = new File(['x'], 'notes.txt', { type: 'text/plain' })

function drop(element: Element, ...files: File[]) {
  const dataTransfer = new DataTransfer()
  files.forEach((file) => dataTransfer.items.add(file))
  element.dispatchEvent(new DragEvent('drop', { bubbles: true, cancelable: true, dataTransfer }))
}

type Limits = Partial<ComponentProps<typeof FileDropzone.Root>>

test.each<{ limits: Limits; files: File[]; accepted: string[]; refused: string[] }>([
  { limits: {}, files: [pdf, text], accepted: ['labs.pdf', 'notes.txt'], refused: [] },
  {
    limits: { accept: { 'application/pdf': ['.pdf'] } },
    files: [pdf, untyped, text],
    accepted: ['labs.pdf', 'scan.pdf'],
    refused: ['notes.txt: file-invalid-type'],
  },
  {
    limits: { maxFiles: 1 },
    files: [pdf, text],
    accepted: [],
    refused: ['labs.pdf: too-many-files', 'notes.txt: too-many-files'],
  },
  {
    limits: { maxSize: 2 },
    files: [pdf, text],
    accepted: ['notes.txt'],
    refused: ['labs.pdf: file-too-large'],
  },
])('$limits accepts $accepted', async ({ limits, files, accepted, refused }) => {
  const onFilesChange = vi.fn<NonNullable<Limits['onFilesChange']>>()
  await render(
    <FileDropzone.Root {...limits} onFilesChange={onFilesChange}>
      <FileDropzone.DropArea>Drop here</FileDropzone.DropArea>
    </FileDropzone.Root>,
  )
  drop(page.getByRole('button').element(), ...files)
  await vi.waitFor(() => expect(onFilesChange).toHaveBeenCalledOnce())
  const [taken, rejections] = onFilesChange.mock.calls[0] ?? [[], []]
  expect(taken.map(({ name }) => name)).toEqual(accepted)
  expect(rejections.map(({ file, errors }) => `${file.name}: ${errors[0]?.code}`)).toEqual(refused)
})

test('any element can take dropped files', async () => {
  const onDrop = vi.fn<(files: File[]) => void>()
  function Area() {
    const { dropHandlers } = useFileDrop({ onDrop })
    return <article {...dropHandlers}>Files</article>
  }
  await render(<Area />)
  drop(page.getByRole('article').element(), pdf)
  await vi.waitFor(() => expect(onDrop.mock.calls).toEqual([[[pdf]]]))
})

test('a form that is being sent takes no file', async () => {
  const onFilesChange = vi.fn<NonNullable<Limits['onFilesChange']>>()
  const form = (name: string, isSending: boolean) => (
    <fieldset disabled={isSending}>
      <FileDropzone.Root onFilesChange={onFilesChange}>
        <FileDropzone.DropArea>{name}</FileDropzone.DropArea>
      </FileDropzone.Root>
    </fieldset>
  )
  await render(
    <>
      {form('Sent', true)}
      {form('Open', false)}
    </>,
  )
  drop(page.getByRole('button', { name: 'Sent' }).element(), text)
  drop(page.getByRole('button', { name: 'Open' }).element(), pdf)
  await vi.waitFor(() => expect(onFilesChange).toHaveBeenCalled())
  expect(onFilesChange.mock.calls).toEqual([[[pdf], []]])
})
