import { QueryClientProvider } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { queryClient } from '@/config/queries/query-client'
import { fakeBackend } from '@/config/testing/fake-backend'
import { VisitNameInlineEdit } from './visit-name-inline-edit'

test('a title that was left as it was does not replace the one that a colleague gave meanwhile', async () => {
  const requests = fakeBackend(() => ({ data: null }))
  const titled = (name: string) => (
    <QueryClientProvider client={queryClient}>
      <VisitNameInlineEdit visit={{ id: 1, name, startDate: '2031-05-04T09:30:00.000Z' }} />
    </QueryClientProvider>
  )
  const { rerender } = await render(titled('Follow-up'))
  await page.getByRole('button', { name: 'Edit' }).click()
  await rerender(titled('Follow-up, knee'))
  await page.getByRole('button', { name: 'Save' }).click()
  await expect.element(page.getByRole('heading')).toHaveTextContent('Follow-up, knee')
  expect(requests).toEqual([])
})
