/*
 * Runs the picker with its real options hook against a fake backend, through a failed search and a
 * second try.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { queryClient } from '@/config/queries/query-client'
import { fakeBackend } from '@/config/testing/fake-backend'
import { PatientPicker } from './patient-picker'
import { usePatientOptions } from './use-patient-options'

test('a search that fails says so and is tried again, and creates nobody who may be there already', async () => {
  const helen = { id: 1, first_name: 'Helen', last_name: 'Marsh', date_of_birth: null, is_enabled: true }
  // The fake reads this flag at each request, so changing it later turns refusals into answers
  // without a new setup.
  let isRefused = true
  const requests = fakeBackend(() =>
    isRefused
      ? { status: 429, code: 'too_many_requests' }
      : { data: [helen], meta: { current_page: 1, last_page: 1, per_page: 20, total: 1 } },
  )
  const onCreate = vi.fn<() => void>()
  // The hook needs a component to run in, and the query client that the wrapper provides.
  const Picker = () => <PatientPicker options={usePatientOptions()} onChange={() => {}} onCreate={onCreate} />
  await render(<Picker />, {
    wrapper: ({ children }) => <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>,
  })
  await page.getByRole('combobox').click()
  await userEvent.keyboard('Helen')
  // The search is sent only after a pause in typing, so the test waits for the request that
  // carries the whole name.
  await vi.waitFor(() => expect(requests.at(-1)?.query).toMatchObject({ filter: { name: 'Helen' } }))
  await expect.element(page.getByRole('status')).toHaveTextContent("We couldn't load your patients.")
  isRefused = false
  // With a failure shown, Enter has to search again. Were it to take the offer to create,
  // `onCreate` would have been called.
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('option')).toHaveTextContent('Helen Marsh')
  expect(onCreate).not.toHaveBeenCalled()
})
