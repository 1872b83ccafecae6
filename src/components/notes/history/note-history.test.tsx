import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import '@/components/kit/foundations/theme.css'
import { fakeBackend } from '@/config/testing/fake-backend'
import { inApp } from '@/config/testing/in-app'
import { NoteHistoryDialog } from './note-history-dialog'

const revision = (number: number) => ({
  id: number * 10,
  number,
  source: 'ai_edit',
  instructions: ['Shorter'],
  author_name: null,
  created_at: '2031-05-04T09:30:00.000Z',
})
const button = (name: string) => page.getByRole('button', { name, exact: true })

test('revisions load page by page, are looked at and restored', async () => {
  const restored = { ...revision(3), note_template_id: null, sections: [], body: '<p>Old</p>' }
  const requests = fakeBackend(({ on, query }) => {
    if (on.endsWith('/restore')) return { data: restored }
    if (on.endsWith('/revisions/10')) return { data: { ...revision(1), sections: [], body: null } }
    const pageNumber = Number(Object(query).page)
    return { data: [revision(3 - pageNumber)], meta: { last_page: 2, per_page: 1, total: 2 } }
  })
  const onOpenChange = vi.fn<(isOpen: boolean) => void>()
  await render(<NoteHistoryDialog open noteId={3} visitId={12} onOpenChange={onOpenChange} />, inApp)
  await button('Load more').click()
  await expect.element(page.getByText('Revision 1 · AI edit')).toBeVisible()
  await expect.element(button('Load more')).not.toBeInTheDocument()

  await button('View').last().click()
  await expect.element(page.getByText('This revision has no content.')).toBeVisible()
  await button('Restore').click()
  await vi.waitFor(() => expect(onOpenChange).toHaveBeenCalledWith(false))
  expect(requests.map(({ on }) => on)).toContain('POST visits/12/notes/3/revisions/10/restore')
})
