import {
  createMemoryHistory,
  createRootRoute,
  createRouter,
  RouterContextProvider,
} from '@tanstack/react-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import '@/components/kit/foundations/theme.css'
import { fakeBackend } from '@/config/testing/fake-backend'
import { inApp } from '@/config/testing/in-app'
import { patientSchema } from '@/services/patients'
import { PatientWorkspacePanel } from './patient-workspace-panel'

const HELEN = patientSchema.parse({
  id: 1,
  firstName: 'Helen',
  lastName: 'Marsh',
  dateOfBirth: null,
  isEnabled: true,
})

const fileOf = (id: string, day: number, reading: object) => ({
  id,
  name: `${id}.pdf`,
  mime_type: 'application/pdf',
  size_bytes: 10,
  uploaded_at: `2031-05-0${day}T10:00:00Z`,
  ...reading,
})
const failedWith = (reason: string) => ({ state: 'failed', failure: { reason, stage: 'reading' } })

const FILES = [
  fileOf('letter', 4, { state: 'ready' }),
  fileOf('locked', 3, failedWith('encrypted')),
  fileOf('blurred', 2, failedWith('unreadable')),
]
const PLAN = { id: 'x', name: 'Plan.bin', chat_id: 8, chat_title: 'Diet', created_at: '2031-05-03T12:00:00Z' }

const router = createRouter({ routeTree: createRootRoute(), history: createMemoryHistory() })

async function openPanel() {
  await page.viewport(1280, 900)
  await render(
    <RouterContextProvider router={router}>
      <div style={{ display: 'flex', height: 880 }}>
        <PatientWorkspacePanel patient={HELEN} />
      </div>
    </RouterContextProvider>,
    inApp,
  )
}

const button = (name: string) => page.getByRole('button', { name, exact: true })
const menuItems = () =>
  page
    .getByRole('menuitem')
    .elements()
    .map(({ textContent }) => textContent)
const rowNames = () =>
  page
    .getByRole('listitem')
    .elements()
    .map((row) => row.querySelector('[data-slot=file-type-badge] + div > :first-child')?.textContent)

function drop(names: string[]) {
  const dataTransfer = new DataTransfer()
  for (const name of names) dataTransfer.items.add(new File(['x'], name))
  page
    .getByRole('group', { name: 'Filter files' })
    .element()
    .dispatchEvent(new DragEvent('drop', { dataTransfer, bubbles: true, cancelable: true }))
}

test('the files of a patient are shown, added and removed beside the chat', async () => {
  const requests = fakeBackend(({ on }) => {
    if (on === 'GET patients/1/files') {
      return { data: FILES, meta: { current_page: 1, last_page: 4, per_page: 10, total: 31 } }
    }
    if (on === 'GET patients/1/chat-files') return { data: [PLAN] }
    if (on === 'POST patients/1/upload-slots') return { status: 500, code: 'server_error' }
    return {}
  })
  await openPanel()
  await expect.element(page.getByRole('tab', { name: 'Files, 32 files' })).toBeVisible()
  await expect.poll(rowNames).toEqual(['letter.pdf', 'Plan.bin', 'locked.pdf', 'blurred.pdf'])
  await expect.element(page.getByText('2 files failed')).toBeVisible()
  await expect.element(button('Download Plan.bin')).toBeVisible()

  // Another try reads no file that is locked.
  button('Actions for locked.pdf').element().focus()
  await userEvent.keyboard('{Enter}')
  await expect.poll(menuItems).toEqual(['Download', 'Remove'])
  await userEvent.keyboard('{Escape}')
  await expect.element(button('Actions for locked.pdf')).toHaveFocus()

  // Its document is still there, so it isn't removed without a question.
  button('Actions for blurred.pdf').element().focus()
  await userEvent.keyboard('{Enter}')
  await expect.poll(menuItems).toEqual(['Download', 'Retry', 'Remove'])
  await userEvent.keyboard('{End}')
  await expect.element(page.getByRole('menuitem', { name: 'Remove' })).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('dialog')).toHaveTextContent('blurred.pdf')
  await userEvent.keyboard('{Escape}')
  expect(requests.filter(({ on }) => on.startsWith('DELETE'))).toEqual([])

  await button('Generated').click()
  await expect.poll(rowNames).toEqual(['Plan.bin'])
  drop(['notes.txt'])
  await expect.poll(rowNames).toEqual(['notes.txt', 'letter.pdf', 'locked.pdf', 'blurred.pdf'])
  await expect.element(button('Uploaded')).toHaveAttribute('aria-pressed', 'true')
  await expect.element(page.getByText('3 files failed')).toBeVisible()

  await button('Actions for notes.txt').click()
  await page.getByRole('menuitem', { name: 'Remove' }).click()
  await expect.poll(rowNames).toEqual(['letter.pdf', 'locked.pdf', 'blurred.pdf'])
})
