/*
 * Drives a small patient form in a browser and checks what its user meets: names and descriptions,
 * refusals, the wait for an answer, and where the focus ends up. The form is mostly rendered
 * inside a dialog, since focus handling and nested pop-ups matter there. All tests share one
 * mocked save function, which resolves at once unless a test holds its answer back.
 */
import type { ComponentProps } from 'react'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { z } from 'zod'
import '../foundations/theme.css'
import { Button } from '../actions/button'
import { DatePicker } from '../dates/date-picker'
import { Dialog } from '../overlays/dialog'
import { Form } from './form'
import { FormField } from './form-field'
import { Input } from './input'
import { useSchemaForm } from './use-schema-form'

/**
 * The clinic has no field in the form below, so a refusal of it can only be shown by the form
 * itself.
 */
const schema = z.object({
  name: z.string().trim().min(1, { error: 'Enter a name.' }),
  day: z.string(),
  clinic: z.string().min(1, { error: 'Choose a clinic first.' }),
})

const save = vi.fn<(values: z.output<typeof schema>) => Promise<void>>(() => Promise.resolve())

/**
 * Passing an empty clinic makes the schema refuse a value that the user can't see.
 */
function PatientForm({ clinic = 'Riverside' }) {
  const form = useSchemaForm({ schema, defaultValues: { name: '', day: '2024-03-09', clinic } })
  const { control } = form
  return (
    <Form form={form} onSubmit={save} footer={<Button type="submit">Save</Button>}>
      <FormField control={control} name="name" label="Name" help="As on the insurance card" isRequired>
        {(field) => <Input {...field} />}
      </FormField>
      <FormField control={control} name="day" label="Day of birth">
        {(field) => <DatePicker {...field} />}
      </FormField>
    </Form>
  )
}

const PatientDialog = (props: ComponentProps<typeof PatientForm>) => (
  <Dialog.Root defaultOpen>
    <Dialog.Content aria-describedby={undefined}>
      <Dialog.Title>New patient</Dialog.Title>
      <PatientForm {...props} />
    </Dialog.Content>
  </Dialog.Root>
)

const name = page.getByRole('textbox', { name: 'Name' })

test('a field says what it is, what it asks for and why it was refused', async () => {
  await render(<PatientDialog />)
  await expect.element(name).toHaveAccessibleDescription('As on the insurance card')
  await expect.element(name).toBeRequired()

  await page.getByRole('button', { name: 'Save' }).click()
  await expect.element(name).toHaveAccessibleDescription('Enter a name.')
  await expect.element(name).toBeInvalid()
  await expect.element(name).toHaveFocus()

  // The refused field has the focus, so the keys go there without a click. The schema trims " Ana
  // " to "Ana" before it is saved.
  await userEvent.keyboard(' Ana {Enter}')
  // Call 0 is this one: no earlier test saves, and the refused attempt above never reached the
  // mock.
  await vi.waitFor(() =>
    expect(save.mock.calls[0]?.[0]).toEqual({ name: 'Ana', day: '2024-03-09', clinic: 'Riverside' }),
  )
})

test('a refused value that no field shows has its say in the form', async () => {
  await render(<PatientDialog clinic="" />)
  await userEvent.fill(name, 'Ana')
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('alert')).toHaveTextContent('Choose a clinic first.')
})

test('what was sent stays as it is until the answer comes, and whoever wrote it then goes on', async () => {
  let answer = () => {}
  // The promise runs its callback at once, so answer already holds resolve before the form is
  // rendered. The mock goes back to resolving immediately after this one call.
  save.mockReturnValueOnce(new Promise<void>((resolve) => (answer = resolve)))
  await render(<PatientDialog />)
  await userEvent.fill(name, 'Ana')
  await userEvent.keyboard('{Enter}')
  await expect.element(name).toBeDisabled()
  // These keys must be lost while the fields are disabled. The later "!" then lands after "Ana",
  // which proves both that nothing was added and that the focus came back.
  await userEvent.keyboard('bel')
  answer()
  await expect.element(name).toBeEnabled()
  await userEvent.keyboard('!')
  await expect.element(name).toHaveValue('Ana!')
})

test('whoever has gone on beside a form that was sent stays there', async () => {
  let answer = () => {}
  save.mockReturnValueOnce(new Promise<void>((resolve) => (answer = resolve)))
  // Without a dialog around the form, the search box beside it can take the focus.
  await render(
    <>
      <PatientForm />
      <Input aria-label="Search" />
    </>,
  )
  await userEvent.fill(name, 'Ana')
  await userEvent.keyboard('{Enter}')
  await expect.element(name).toBeDisabled()
  const search = page.getByRole('textbox', { name: 'Search' })
  await search.click()
  answer()
  await expect.element(name).toBeEnabled()
  await expect.element(search).toHaveFocus()
})

test('a refused form leaves the focus within its fields', async () => {
  const focused = vi.fn<(target: EventTarget | null) => void>()
  await render(<PatientDialog />)
  await name.click()
  // Listening starts only after the click, so focusing the field by hand isn't counted. Focusing a
  // field that already has the focus fires no focusin, so a single call would mean that the focus
  // had moved.
  const listen = ({ target }: FocusEvent) => focused(target)
  document.addEventListener('focusin', listen)
  await userEvent.keyboard('{Enter}')
  await expect.element(name).toBeInvalid()
  document.removeEventListener('focusin', listen)
  expect(focused).not.toHaveBeenCalled()
})

test('inside a dialog the calendar takes the focus, and a press beside it closes it alone', async () => {
  await render(<PatientDialog />)
  const open = async () => {
    await userEvent.click(page.getByRole('button', { name: 'Open calendar' }))
    await expect.element(page.getByRole('button', { name: /March 9th, 2024/ })).toHaveFocus()
  }
  await open()
  // Arrow down goes one week on: March 9 plus 7 days is March 16.
  await userEvent.keyboard('{ArrowDown}{Enter}')
  await expect.element(page.getByRole('textbox', { name: 'Day of birth' })).toHaveValue('03/16/2024')

  await page.getByRole('button', { name: 'Open calendar' }).click()
  await expect.element(page.getByRole('grid')).toBeVisible()
  // A press near the corner of the overlay is outside the calendar. It may close only the
  // calendar, and the dialog below it has to stay open.
  await page.elementLocator(document.querySelector('[data-slot=dialog-overlay]')!).click({
    position: { x: 3, y: 3 },
  })
  await expect.element(page.getByRole('grid')).not.toBeInTheDocument()
  await expect.element(page.getByRole('dialog', { name: 'New patient' })).toBeVisible()
})
