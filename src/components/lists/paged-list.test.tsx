import { onlineManager, queryOptions } from '@tanstack/react-query'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import type { Page } from '@/config/backend/answers'
import { useLastingQuery } from '@/config/queries/lasting-query'
import { queryClient } from '@/config/queries/query-client'
import { inApp } from '@/config/testing/in-app'
import { PagedList } from './paged-list'
import { usePagedList } from './use-paged-list'

/** Answers each question when the test says so. */
let answer: (names: string[] | Error) => void

const filesQuery = (patientId: number, asked: number) =>
  queryOptions<Page<string>>({
    queryKey: ['files', patientId, asked],
    queryFn: () =>
      new Promise((resolve, reject) => {
        answer = (names) =>
          names instanceof Error
            ? reject(names)
            : resolve({ data: names, meta: { lastPage: 3, perPage: 1, total: 3 } })
      }),
  })

const showPage = vi.fn()

function Files({ patientId = 1, shown = 1 }: { patientId?: number; shown?: number }) {
  const query = useLastingQuery(filesQuery(patientId, shown), { owner: patientId })
  const list = usePagedList({ query, page: shown, onOutOfRange: () => showPage(1) })
  return (
    <PagedList
      list={list}
      onPageChange={showPage}
      skeleton="Loading"
      error={<button onClick={list.retry.onRetry}>Nothing loaded</button>}
      empty="No files"
    >
      {list.items.map((name) => (
        <button key={name}>{name}</button>
      ))}
    </PagedList>
  )
}

const button = (name: string) => page.getByRole('button', { name, exact: true })
const text = (words: string) => page.getByText(words, { exact: true })

beforeEach(() => {
  queryClient.clear()
  // A failure counts at once, without further tries.
  onlineManager.setOnline(false)
})
afterEach(() => onlineManager.setOnline(true))

async function showFirstPage() {
  const screen = await render(<Files />, inApp)
  await expect.element(text('Loading')).toBeVisible()
  answer(['Letter'])
  await expect.element(button('Letter')).toBeVisible()
  return screen
}

test('a page stays, and the focus in it, until the next one is there, also when that one fails at first', async () => {
  const screen = await showFirstPage()
  button('Letter').element().focus()
  await screen.rerender(<Files shown={2} />)
  expect(button('Letter').element().closest('[aria-busy=true]')).not.toBeNull()

  answer(new Error('lost'))
  await expect.element(page.getByRole('alert')).toHaveTextContent(/^We couldn't load what you asked for/)
  await expect.element(button('Letter')).toHaveFocus()
  await button('Try again').click()
  await expect.element(button('Try again')).toBeDisabled()
  answer(['Referral'])
  await expect.element(button('Referral')).toBeVisible()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
})

test('a list that cannot be read again stays, and says so', async () => {
  await showFirstPage()
  void queryClient.invalidateQueries()
  answer(new Error('lost'))
  await expect.element(page.getByRole('alert')).toHaveTextContent(/^We couldn't refresh this list/)
  await expect.element(button('Letter')).toBeVisible()
})

test("no patient's files stand in for another's, nor for what the next clinic may see", async () => {
  const screen = await showFirstPage()
  await screen.rerender(<Files patientId={2} />)
  await expect.element(text('Loading')).toBeVisible()
  answer(['X-ray'])
  await expect.element(button('X-ray')).toBeVisible()

  await screen.rerender(<Files patientId={2} shown={2} />)
  await expect.element(button('X-ray')).toBeVisible()
  void queryClient.resetQueries()
  await expect.element(text('Loading')).toBeVisible()
  answer(new Error('refused'))
  await expect.element(button('Nothing loaded')).toBeVisible()
})

test('a page past the end is left, and says nothing of being empty', async () => {
  const screen = await showFirstPage()
  await screen.rerender(<Files shown={4} />)
  answer([])
  await expect.poll(() => showPage.mock.calls).toEqual([[1]])
  await expect.element(text('Loading')).toBeVisible()
})
