import type { Page } from '@playwright/test'
import { expect, test } from './fixtures.ts'

async function openFeedback(page: Page) {
  await page.goto('/patients')
  await page.getByRole('button', { name: 'Grace Whitfield' }).click()
  await page.getByRole('menuitem', { name: 'Give us feedback' }).click()
  return page.getByRole('dialog', { name: 'Give us feedback' })
}

test('feedback is sent once, with a picture, and kept while it cannot be sent', async ({
  page,
  signIn,
  control,
  log,
}) => {
  await signIn('solo')
  const dialog = await openFeedback(page)
  const send = dialog.getByRole('button', { name: 'Send feedback' })
  await dialog.getByRole('button', { name: 'Bug' }).click()
  await dialog.getByLabel('Message').fill('Hm')
  await send.click()
  await expect(dialog.getByText('Must be at least 3 characters long.')).toBeVisible()

  await dialog.getByLabel('Message').fill('The calendar is late')
  const file = dialog.locator('input[type=file]')
  await file.setInputFiles('package.json')
  await expect(dialog.getByText("That file format isn't supported")).toBeVisible()
  await file.setInputFiles('public/logo192.png')
  await expect(dialog.getByAltText('Attached image preview')).toHaveJSProperty('naturalWidth', 192)

  await control({ rule: { on: 'POST /api/feedback', status: 500 } })
  await send.click()
  await expect(page.getByText("We couldn't send your feedback. Try again")).toBeVisible()
  await send.dblclick()
  await expect(page.getByText('Feedback sent. Thanks')).toBeVisible()
  await expect(dialog).toBeHidden()
  const received = (await log('kind=event')).filter(({ source }) => source === 'feedback')
  expect(received.map(({ properties }) => properties)).toEqual([
    {
      category: 'bug',
      message: 'The calendar is late',
      app_version: expect.stringMatching(/^\d+\.\d+\.\d+$/),
      platform: 'web',
      route: '/patients',
    },
  ])
})

test('a picture can be pasted anywhere, everything else goes where it was pasted', async ({
  page,
  signIn,
}) => {
  await signIn('solo')
  const dialog = await openFeedback(page)
  const limit = 25 * 1024 * 1024
  const paste = (type: string, size: number) =>
    dialog.getByLabel('Message').evaluate(
      (field, { type, size }) => {
        const clipboardData = new DataTransfer()
        clipboardData.items.add(new File([new Uint8Array(size)], 'pasted', { type }))
        const event = new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true })
        return field.dispatchEvent(event) ? 'as usual' : 'taken'
      },
      { type, size },
    )
  expect(await paste('application/pdf', 1)).toBe('as usual')
  expect(await paste('image/png', limit + 1)).toBe('taken')
  await expect(dialog.getByText('File is too large')).toBeVisible()
  expect(await paste('image/png', limit)).toBe('taken')
  await expect(dialog.getByText('File is too large')).toBeHidden()
  await dialog.getByRole('button', { name: 'Remove attachment' }).click()
  await expect(dialog.getByText('Attach image or video')).toBeVisible()
})
