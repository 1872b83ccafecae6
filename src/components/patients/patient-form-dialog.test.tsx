/*
 * Runs the patient form in a browser against a fake backend and checks what it says when creating
 * a patient fails. Each test sets up the backend's answers first, then saves, then looks at the
 * page.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { Toaster } from 'sonner'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { queryClient } from '@/config/queries/query-client'
import { fakeBackend } from '@/config/testing/fake-backend'
import { PatientFormDialog } from './patient-form-dialog'

/**
 * A locator looks for its element when it is used, so it can be made before anything is rendered.
 */
const lastName = page.getByRole('textbox', { name: 'Last name' })

/**
 * No patient is passed, so the form creates one. Enter is pressed in the first name field, so
 * focus has to move for the last name to have it afterwards.
 */
async function savePatient() {
  await render(
    <QueryClientProvider client={queryClient}>
      <PatientFormDialog open onClose={() => {}} />
      <Toaster />
    </QueryClientProvider>,
  )
  await lastName.fill('Quill')
  await page.getByRole('textbox', { name: 'First name' }).fill('Zora')
  await userEvent.keyboard('{Enter}')
}

test('a name that the backend refuses says why, and can be typed anew at once', async () => {
  // The backend's `last_name` has to reach the form's `lastName` field.
  const fields = { last_name: ['Too short.'] }
  fakeBackend(({ on }) => (on.startsWith('POST') ? { status: 422, code: 'invalid', fields } : { data: [] }))
  await savePatient()
  await expect.element(lastName).toHaveAccessibleDescription('Too short.')
  await expect.element(lastName).toHaveFocus()
})

test('whoever can neither be saved nor looked for may be there already', async () => {
  // The POST gets no answer and all other requests are refused, so nothing tells whether the
  // patient was saved.
  fakeBackend(({ on }) => (on.startsWith('POST') ? 'no answer' : { status: 429, code: 'rate_limited' }))
  await savePatient()
  await expect.element(page.getByText('this may have been done already')).toBeVisible()
})
