import { QueryClientProvider, useMutation } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { z } from 'zod'
import { Form } from '@/components/kit/forms/form'
import { FormField } from '@/components/kit/forms/form-field'
import { Input } from '@/components/kit/forms/input'
import { useSchemaForm } from '@/components/kit/forms/use-schema-form'
import { queryClient } from '@/config/queries/query-client'
import { workLostBy } from '@/services/unfinished-work'
import './typed-forms'

const schema = z.object({ name: z.string().min(1) })
let answer = { withSuccess: () => {}, withFailure: () => {} }

function PatientForm() {
  const form = useSchemaForm({ schema, defaultValues: { name: '' } })
  const { mutate } = useMutation({
    mutationFn: () =>
      new Promise<void>((resolve, reject) => {
        answer = { withSuccess: resolve, withFailure: () => reject(new Error('Refused')) }
      }),
  })
  return (
    <Form form={form} onSubmit={async () => mutate()} footer={<button type="submit">Save</button>}>
      <FormField control={form.control} name="name" label="Name">
        {(field) => <Input {...field} />}
      </FormField>
    </Form>
  )
}

const lostBy = () => (['leavingPage', 'closing'] as const).filter((wayOut) => workLostBy(wayOut).length > 0)

test('what was typed is lost until it is saved, and its page may go on as soon as it was sent', async () => {
  await render(
    <QueryClientProvider client={queryClient}>
      <PatientForm />
    </QueryClientProvider>,
  )
  const name = page.getByRole('textbox', { name: 'Name' })
  const save = () => page.getByRole('button', { name: 'Save' }).click()
  expect(lostBy()).toEqual([])
  await userEvent.type(name, 'Ana')
  await expect.poll(lostBy).toEqual(['leavingPage', 'closing'])

  await save()
  await expect.poll(lostBy).toEqual(['closing'])
  answer.withFailure()
  await expect.poll(lostBy).toEqual(['leavingPage', 'closing'])

  await save()
  await expect.poll(lostBy).toEqual(['closing'])
  answer.withSuccess()
  await expect.poll(lostBy).toEqual([])
  await userEvent.type(name, ' Ruiz')
  await expect.poll(lostBy).toEqual(['leavingPage', 'closing'])
})
