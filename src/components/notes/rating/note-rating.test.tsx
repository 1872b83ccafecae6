import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import '@/components/kit/foundations/theme.css'
import { fakeBackend } from '@/config/testing/fake-backend'
import { inApp } from '@/config/testing/in-app'
import { NoteRatingBar } from './note-rating-bar'

const RATED = { id: 1, note_id: 3, rating: 'down', reasons: [], has_comment: false, created_at: '2031-05-04' }
const button = (name: string) => page.getByRole('button', { name, exact: true })

const ask = () => render(<NoteRatingBar noteId={3} visitId={12} />, inApp)

test('a thumbs-down counts at once, and its reasons follow', async () => {
  let answerRating = () => {}
  const requests = fakeBackend(async ({ on }) => {
    if (on === 'POST notes/3/rating') await new Promise<void>((resolve) => (answerRating = resolve))
    return { data: RATED }
  })
  await ask()
  await button('Not useful').click()
  await vi.waitFor(() => expect(requests).toEqual([{ on: 'POST notes/3/rating', body: { rating: 'down' } }]))

  await button('Too long').click()
  await userEvent.keyboard('{Escape}')
  await expect.element(button('Too long')).toHaveAttribute('aria-pressed', 'true')
  await expect.element(button('Send feedback')).toBeDisabled()
  answerRating()
  await button('Send feedback').click()
  await expect.element(page.getByText('Thanks for your feedback')).toBeVisible()
  expect(requests[1]?.body).toEqual({ reasons: ['too_long'], comment: null })
})

test('a rating that was not stored can be given again', async () => {
  fakeBackend(() => 'no answer')
  await ask()
  await button('Useful').click()
  await expect.element(button('Useful')).toBeEnabled()
  await expect.element(page.getByText('Was this note useful?')).toBeVisible()
})
