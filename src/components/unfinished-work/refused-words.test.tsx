import { useEffect } from 'react'
import { toast } from 'sonner'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { z } from 'zod'
import { Form } from '@/components/kit/forms/form'
import { FormField } from '@/components/kit/forms/form-field'
import { Input } from '@/components/kit/forms/input'
import { useSchemaForm } from '@/components/kit/forms/use-schema-form'
import { MemoryCard } from '@/components/memory/memory-card'
import { fakeBackend } from '@/config/testing/fake-backend'
import { usePatientFileUploads } from '@/services/file-upload'
import { keepWordsOfClosedPage } from '@/services/unfinished-work'
import './typed-forms'
import { RefusedWordsDialog } from './refused-words-dialog'

const schema = z.object({ name: z.string(), description: z.string() })

function ProjectForm() {
  const form = useSchemaForm({ schema, defaultValues: { name: 'Falls', description: '' } })
  return (
    <Form form={form} onSubmit={() => Promise.resolve()} footer={null}>
      <FormField control={form.control} name="description" label="Description">
        {(field) => <Input {...field} />}
      </FormField>
    </Form>
  )
}

function Gone() {
  useEffect(() => void keepWordsOfClosedPage(), [])
  return 'No longer here'
}

const Page = ({ isGone = false }) => (
  <>
    <RefusedWordsDialog />
    {isGone ? (
      <Gone />
    ) : (
      <>
        <MemoryCard title="Memory" emptyDescription="" memory={null} onSave={() => Promise.resolve()} />
        <ProjectForm />
      </>
    )}
  </>
)

test('what is being written when its record goes away is shown until its person closes it', async () => {
  const { rerender } = await render(<Page />)
  await page.getByRole('button', { name: 'Write it yourself' }).click()
  await userEvent.type(page.getByRole('textbox', { name: 'Memory' }), 'Allergic to latex')
  await userEvent.type(page.getByRole('textbox', { name: 'Description' }), 'Exercises at home')
  const words = page.getByRole('dialog', { name: "These words couldn't be saved" })
  await expect.element(words).not.toBeInTheDocument()

  await rerender(<Page isGone />)
  await expect.element(words).toHaveTextContent(/Allergic to latex.*Exercises at home/)
  await expect.element(words).not.toHaveTextContent('Falls')
  await words.getByRole('button', { name: 'Close' }).click()
  await expect.element(words).not.toBeInTheDocument()
})

function Uploading() {
  const { upload, items } = usePatientFileUploads(4)
  return <button onClick={() => upload([new File(['x'], 'letter.txt')])}>{items.length} files</button>
}

test('files that were on their way when their patient was closed are not missing without a word', async () => {
  fakeBackend(() => new Promise(() => {}))
  const { rerender } = await render(<Uploading />)
  await page.getByRole('button', { name: '0 files' }).click()
  await expect.element(page.getByRole('button', { name: '1 files' })).toBeVisible()
  await rerender(<Gone />)
  const told = () => toast.getToasts().map((notice) => 'title' in notice && notice.title)
  await expect.poll(told).toEqual([expect.stringContaining('still uploading')])
})
