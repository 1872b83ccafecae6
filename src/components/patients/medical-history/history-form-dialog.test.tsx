import { QueryClientProvider } from '@tanstack/react-query'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { queryClient } from '@/config/queries/query-client'
import { fakeBackend } from '@/config/testing/fake-backend'
import { HistoryFormDialog } from './history-form-dialog'
import { HISTORY_KINDS } from './history-kinds'

const surgery = {
  id: 3,
  procedure: 'Gallbladder',
  date: '2008-06-02',
  facility: 'St. Brendan',
  outcome: 'Well',
}
const patient = { id: 1, first_name: 'Helen', last_name: 'Marsh', date_of_birth: null, is_enabled: true }
const surgeries = HISTORY_KINDS.find(({ list }) => list === 'surgeries')!

test.each([
  { choice: 'keeps what was typed', button: null, days: ['2008-06-04'] },
  { choice: 'uses the other, so that nothing is sent', button: 'Use the other', days: [] },
])('of an entry that was changed elsewhere, too, the rest is kept, and the person $choice', async (rule) => {
  const stored = { ...surgery, date: '2008-06-03', outcome: 'Infection' }
  const requests = fakeBackend(() => ({ data: { ...patient, surgeries: [stored] } }))
  const sent = () => requests.filter(({ on }) => on.startsWith('PUT'))
  const onClose = vi.fn<() => void>()
  await render(
    <HistoryFormDialog kind={surgeries} patientId={1} entry={surgery} isOpen onClose={onClose} />,
    {
      wrapper: ({ children }) => <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>,
    },
  )
  const day = page.getByRole('textbox', { name: 'Date' })
  const press = (name: string) => page.getByRole('button', { name }).click()
  await day.fill('06/04/2008')
  await press('Save')
  await expect.element(day.last()).toHaveValue('06/03/2008')
  await expect.element(day.last()).toBeDisabled()
  await expect.element(day.first()).toHaveValue('06/04/2008')
  expect(sent()).toEqual([])

  if (rule.button) await press(rule.button)
  await press('Save')
  await vi.waitFor(() => expect(onClose).toHaveBeenCalled())
  const { id: _, ...values } = stored
  expect(sent()).toEqual(
    rule.days.map((date) => ({ on: 'PUT patients/1/surgeries/3', body: { ...values, date } })),
  )
})

test.each([
  {
    copied: 'a dose from Word',
    html: '<p>50 <span style="font-family: Symbol">m</span>g</p>',
    text: '50 mg',
    value: '50 µg',
  },
  {
    copied: 'a dose that was struck out',
    html: '<s>50 mg</s> 25 mg',
    text: '50 mg 25 mg',
    value: '~~50 mg~~ 25 mg',
  },
  {
    copied: 'an item of a list',
    html: '<ol><li>25 <s>mg</s> µg</li></ol>',
    text: '25 mg µg',
    value: '25 ~~mg~~ µg',
  },
])('$copied is pasted as it was written', async ({ html, text, value }) => {
  const medications = HISTORY_KINDS.find(({ list }) => list === 'medications')!
  await render(<HistoryFormDialog kind={medications} patientId={1} isOpen onClose={() => {}} />, {
    wrapper: ({ children }) => <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>,
  })
  const dosage = page.getByRole('textbox', { name: 'Dosage' })
  await dosage.click()
  const clipboardData = new DataTransfer()
  clipboardData.setData('text/html', html)
  clipboardData.setData('text/plain', text)
  dosage
    .element()
    .dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
  await expect.element(dosage).toHaveValue(value)
})
