import type { Page } from '@playwright/test'
import { expect, test } from './fixtures.ts'

const letter = { name: 'letter.txt', mimeType: 'text/plain', buffer: Buffer.from('Metformin 500 mg') }

const follow = (page: Page, name: string) => page.getByRole('link', { name, exact: true }).first().click()

/** Wherever something is written to the assistant, none of it may be lost. */
const places = {
  'on the chat page': {
    open: async (page: Page) => {
      await page.goto('/chat')
      return page.locator('[data-slot=chat-page]')
    },
    leaveAndComeBack: async (page: Page) => {
      await follow(page, 'Patients')
      await expect(page).toHaveURL(/\/patients/)
      await page.getByRole('link', { name: /^Chat/ }).first().click()
    },
    newChat: (page: Page) => follow(page, 'New chat'),
  },
  'in the panel': {
    open: async (page: Page) => {
      await page.goto('/patients')
      await page.getByRole('button', { name: 'Ask Halvend' }).click()
      return page.locator('[data-shell-assistant-panel]')
    },
    leaveAndComeBack: async (page: Page) => {
      await follow(page, 'Templates')
      await expect(page).toHaveURL(/templates/)
      await follow(page, 'Patients')
    },
    newChat: (page: Page) => page.getByRole('button', { name: 'New chat' }).click(),
  },
}

for (const [where, { open, leaveAndComeBack, newChat }] of Object.entries(places)) {
  test.describe(where, () => {
    test.beforeEach(({ signIn }) => signIn('owner'))

    test('a question stays while its letter is attached, and so does what is added meanwhile', async ({
      page,
      control,
    }) => {
      const place = await open(page)
      const composer = place.getByRole('textbox')
      await composer.click()
      await page.keyboard.type('Is the dose right?')
      await control(
        { rule: { on: 'POST /api/chats', hold: true } },
        { rule: { on: 'GET /api/chats/*', hold: true, times: 0 } },
      )
      await place.locator('input[type=file]').setInputFiles(letter)
      await page.keyboard.type(' In mg?')
      await control({ release: { on: 'POST /api/chats' } })
      await expect(place.getByRole('button', { name: 'Send' })).toBeEnabled()
      await page.keyboard.type(' And when?')
      await control({ release: {} })
      await leaveAndComeBack(page)
      if (where === 'on the chat page') await page.goBack().then(() => page.goBack())
      await expect(composer).toHaveText('Is the dose right? In mg? And when?')
      await composer.press('Enter')
      await expect(place.locator('[data-slot=user-message]')).toContainText('letter.txt')
      await expect(place.locator('[data-slot=user-message]')).toContainText('Is the dose right? In mg?')
    })

    test('a refused message stands before what was written since, also after another page', async ({
      page,
      control,
    }) => {
      const place = await open(page)
      const composer = place.getByRole('textbox')
      const send = async (message: string) => {
        await composer.fill(message)
        const sent = page.waitForRequest(/\/messages$/)
        await page.keyboard.press('Enter')
        await sent
      }
      const refusal = { on: 'POST /api/chats/*/messages', hold: true, code: 'ai_service_rate_limited' }
      await control({ rule: refusal })
      await send('Who is due?')
      await page.keyboard.type('Half a thought')
      await control({ release: {} })
      await expect(place.getByText('Too many messages in a short time.')).toBeVisible()
      await expect(composer).toHaveText('Who is due?Half a thought')
      await page.keyboard.type(', and more')
      await expect(composer).toHaveText('Who is due?Half a thought, and more')
      await page.keyboard.press('Enter')
      await expect(place.getByRole('button', { name: 'Copy message' })).toBeVisible()

      await control({ rule: refusal })
      await send('And who is late?')
      await page.keyboard.type('Half a thought')
      await leaveAndComeBack(page)
      if (where === 'on the chat page') await page.goBack().then(() => page.goBack())
      await expect(composer).toHaveText('Half a thought')
      await control({ release: {} })
      await expect(composer).toHaveText('And who is late?Half a thought')
      await expect(place.getByText('Too many messages in a short time.')).toBeVisible()
    })

    test('a reload asks before it takes a message that could not be sent', async ({ page, context }) => {
      const place = await open(page)
      const composer = place.getByRole('textbox')
      await composer.click()
      await context.setOffline(true)
      await page.keyboard.type('Who is due?')
      await page.keyboard.press('Enter')
      await expect(place.getByText('Your message is still here')).toBeVisible()
      await context.setOffline(false)
      const question = page.waitForEvent('dialog')
      await page.evaluate(() => void setTimeout(() => location.reload()))
      expect((await question).type()).toBe('beforeunload')
      await (await question).dismiss()
      await expect(composer).toHaveText('Who is due?')
    })

    test('the next new chat keeps its words and files when the one before is made late', async ({
      page,
      control,
    }) => {
      const place = await open(page)
      const composer = place.getByRole('textbox')
      await control({ rule: { on: 'POST /api/chats', hold: true } })
      await composer.fill('First question')
      await page.keyboard.press('Enter')
      await page.keyboard.type('To the first')
      if (where === 'on the chat page') await leaveAndComeBack(page)
      else await newChat(page)
      await expect(composer).toHaveText('')
      await composer.click()
      await page.keyboard.type('Second question')
      await place.locator('input[type=file]').setInputFiles(letter)
      await control({ release: {} })
      await expect(place.getByRole('button', { name: 'Send' })).toBeEnabled()
      await expect(composer).toHaveText('Second question')
      await composer.press('Enter')
      await expect(place.locator('[data-slot=user-message]')).toHaveText(/letter.txt.*Second question/)
    })

    test('a message that is stopped before it has arrived returns, and leaves no chat', async ({
      page,
      control,
      log,
    }) => {
      const place = await open(page)
      const composer = place.getByRole('textbox')
      for (const [round, path] of ['/chats', '/messages'].entries()) {
        const on = path === '/chats' ? 'POST /api/chats' : 'POST /api/chats/*/messages'
        await control({ rule: { on, hold: true } })
        await composer.fill('Who is due?')
        const sent = page.waitForRequest(
          (request) => request.method() === 'POST' && request.url().endsWith(path),
        )
        await page.keyboard.press('Enter')
        await sent
        await place.getByRole('button', { name: 'Stop' }).click()
        await expect(composer).toHaveText('Who is due?')
        await control({ release: {} })
        await expect.poll(() => log('on=DELETE /api/chats/*')).toHaveLength(round + 1)
      }
      await expect(place.getByText('How can we help?')).toBeVisible()
      await composer.press('Enter')
      await expect(place.getByRole('button', { name: 'Copy message' })).toBeVisible()
      await expect(place.locator('[data-slot=user-message]')).toHaveText('Who is due?')
    })
  })
}

test('what is added while the files of the home page upload is not lost, nor what stood there before', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('owner')
  await page.goto('/chat')
  const composer = page.getByRole('textbox', { name: /^Ask/ })
  await composer.fill('Half a thought')
  await follow(page, 'Home')
  for (const addition of [' In mg?', '']) {
    await control({ rule: { on: 'PUT /storage/**', hold: true } })
    await composer.fill('Is the dose right?')
    await page.locator('input[type=file]').setInputFiles(letter)
    await composer.press('Enter')
    await expect(page).toHaveURL(/chatId=/)
    await expect(composer).toHaveText(/Is the dose right\?/)
    await expect(composer).toBeFocused()
    await page.keyboard.type(addition)
    await control({ release: {} })
    if (addition) {
      await expect(page.getByRole('button', { name: 'Send' })).toBeEnabled()
      await expect(composer).toHaveText('Is the dose right?Half a thought In mg?')
      await follow(page, 'Home')
    }
  }
  await expect(page.locator('[data-slot=user-message]')).toHaveText(/letter.txt.*Is the dose right\?$/)
})

test('words go along from the panel to the full page', async ({ page, signIn }) => {
  await signIn('owner')
  await page.goto('/patients/1')
  await page.getByRole('button', { name: 'Ask Halvend' }).click()
  const composer = page.getByRole('textbox', { name: /^Ask/ })
  await composer.fill('Half a thought')
  await page.getByRole('link', { name: 'Open full' }).click()
  await expect(page).toHaveURL(/\/chat/)
  await expect(composer).toHaveText('Half a thought')
})

test('a summary for a patient is found again in the panel, before what stood there', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('owner')
  await page.goto('/chat?patientId=1')
  const composer = page.getByRole('textbox', { name: /^Ask/ })
  await composer.fill('Half a thought')
  await page.getByRole('link', { name: 'Show me the practice in figures' }).click()
  await expect(page).toHaveURL(/chatId=201/)
  await composer.click()
  await page.keyboard.type('@Helen')
  await page.getByRole('option', { name: /Helen Marsh/ }).click()
  await control({ rule: { on: 'POST /api/chats/*/handoff', pace_ms: 300 } })
  await page.keyboard.type('and her knee?')
  await page.keyboard.press('Enter')
  await expect(composer).toHaveText(/^and her knee.*Half a thought$/)
  await page.locator('[data-slot=patient-workspace-panel]').getByRole('link', { name: 'Helen Marsh' }).click()
  await page.getByRole('button', { name: 'Ask Halvend' }).click()
  await expect(composer).toHaveText(/Before that I asked: Show me the practice in figures.*Half a thought$/)
  await expect(page.getByRole('button', { name: 'Send' })).toBeEnabled()
})

test('words outlast a session that expires, and are asked about before a sign-out', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('owner')
  await page.goto('/chat')
  const composer = page.getByRole('textbox', { name: /^Ask/ })
  await composer.fill('Half a thought')
  await control({ set: { path: 'sessions', value: null } })
  await follow(page, 'Patients')
  await page.getByLabel('Email', { exact: true }).first().fill('owner@demo.example')
  await page.getByLabel('Password', { exact: true }).fill('Local-pass-1')
  await page.getByRole('button', { name: 'Sign in', exact: true }).click()
  await page.getByRole('link', { name: /^Chat/ }).first().click()
  await expect(composer).toHaveText('Half a thought')
  await expect(page.getByText('signed out before you saved what you typed')).toBeHidden()

  await page.getByRole('button', { name: 'Olivia Reyes' }).click()
  await page.getByRole('menuitem', { name: 'Sign out' }).click()
  await expect(page.getByRole('dialog')).toContainText(/lost|unsaved|typed|text/i)
  await page.getByRole('button', { name: 'Yes' }).click()
  await page.getByLabel('Email', { exact: true }).first().fill('owner@demo.example')
  await page.getByLabel('Password', { exact: true }).fill('Local-pass-1')
  await page.getByRole('button', { name: 'Sign in', exact: true }).click()
  await page.getByRole('link', { name: /^Chat/ }).first().click()
  await expect(composer).toHaveText('')
})
