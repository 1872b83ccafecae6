import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import '@/components/kit/foundations/theme.css'
import { fakeBackend } from '@/config/testing/fake-backend'
import { inApp } from '@/config/testing/in-app'
import type { ChatMessage } from '@/services/assistant'
import { AnswerFeedback } from './answer-feedback'

const button = (name: string) => page.getByRole('button', { name, exact: true })

const ask = (feedback: ChatMessage['feedback']) =>
  render(
    <AnswerFeedback chatId={7} messageId={3} copyText="Rest" createdAt={null} feedback={feedback} isLatest />,
    inApp,
  )

test('a thumb down asks why, and stays open until the answer is stored', async () => {
  let isOnline = false
  const requests = fakeBackend(() => (isOnline ? {} : 'no answer'))
  await ask({ rating: 'up', reason: null })
  await button('Bad answer').click()
  await expect.element(button('Bad answer')).toHaveAttribute('aria-pressed', 'true')
  await button('Too long').click()
  await button('Not accurate').click()
  await page.getByRole('textbox').fill('  ')
  await button('Send feedback').click()
  await expect.poll(() => requests.length).toBe(2)
  await expect.element(button('Send feedback')).toBeEnabled()

  isOnline = true
  await button('Send feedback').click()
  await expect.element(page.getByText('Thanks, noted.')).toBeVisible()
  await expect.element(button('Send feedback')).not.toBeInTheDocument()
  const sent = {
    on: 'POST chats/7/messages/3/feedback',
    body: { rating: 'down', reason: 'not_accurate', comment: null },
  }
  expect(requests).toEqual([sent, sent, sent])
})

test('a thumb that is given already sends nothing', async () => {
  const requests = fakeBackend(() => ({}))
  await ask({ rating: 'up', reason: null })
  await button('Bad answer').click()
  await button('Good answer').click()
  await expect.element(button('Send feedback')).not.toBeInTheDocument()
  expect(requests).toEqual([])
})
