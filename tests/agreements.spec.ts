import type { Page } from '@playwright/test'
import { expect, test } from './fixtures.ts'

const opens = (page: Page, path: string) => expect.poll(() => new URL(page.url()).pathname).toBe(path)

test.describe('with the announcement of new features unread', () => {
  test.use({ hasNews: true })

  test('somebody new accepts what is missing and can begin', async ({ page, signIn, control, log }) => {
    await signIn('new')
    await page.goto('/')
    const dialog = page.getByRole('dialog', { name: 'Two agreements before you start' })
    await dialog.getByRole('checkbox', { name: /Terms of Service/ }).click()
    await page.keyboard.press('Escape')
    await expect(dialog.getByRole('button', { name: 'Accept and continue' })).toBeDisabled()
    await page.keyboard.press('Tab')
    await dialog.getByRole('checkbox', { name: /Business Associate/ }).press('Space')

    const accept = page.getByRole('button', { name: 'Accept and continue' })
    await control({ rule: { on: 'POST /api/me/baa/acceptance', status: 500 } })
    await accept.click()
    await expect(page.getByText("We couldn't record your acceptance. Try again")).toBeVisible()

    await accept.dblclick()
    await expect(page.getByRole('dialog')).toBeHidden()
    const answered = async () =>
      (await log('on=POST /api/me/**')).map(({ on, status }) => `${String(on)} ${String(status)}`)
    await expect
      .poll(answered)
      .toEqual([
        'POST /api/me/baa/acceptance 500',
        'POST /api/me/baa/acceptance 200',
        'POST /api/me/terms/acceptance 200',
        'POST /api/me/onboarding/progress 200',
      ])
    await page.reload()
    await expect(page.getByRole('heading', { level: 1, name: /^(Good|Welcome)/ })).toBeVisible()
    await expect(page.getByRole('dialog')).toBeHidden()
  })

  test('everybody else is told of it once, on the home page', async ({ page, signIn }) => {
    await page.emulateMedia({ reducedMotion: 'no-preference' }) // the announcement plays a film
    await signIn('solo')
    await page.goto('/patients')
    await expect(page.getByRole('heading', { level: 1, name: 'Patients' })).toBeVisible()
    await expect(page.getByRole('dialog')).toBeHidden()

    await page.getByRole('navigation').getByRole('link', { name: 'Home' }).click()
    const news = page.getByRole('dialog', { name: 'Ask about any patient in plain language' })
    await expect(news.locator('video')).toHaveJSProperty('paused', false)
    await news.getByRole('link', { name: 'Ask the assistant' }).click()
    await opens(page, '/chat')
    await page.goto('/')
    await expect(page.getByRole('heading', { level: 1, name: /^(Good|Welcome)/ })).toBeVisible()
    await expect(news).toBeHidden()
  })
})

test('somebody new who is invited joins the clinic first, and signs nothing for themselves', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('new')
  const invitationsRead = page.waitForResponse('**/api/me/team-invitations')
  await page.goto('/')
  const dialog = page.getByRole('dialog', { name: 'Two agreements before you start' })
  await expect(dialog.getByRole('button', { name: 'Sign out' })).toBeVisible()
  await invitationsRead

  await control({ set: { path: 'team_invitations/1', value: { email: 'new@demo.example' } } })
  await page.evaluate(() => dispatchEvent(new Event('visibilitychange')))
  await dialog.getByRole('button', { name: 'Join Riverside Clinic' }).click()
  const terms = page.getByRole('dialog', { name: 'One agreement before you start' })
  await terms.getByRole('checkbox', { name: /Terms of Service/ }).click()
  await terms.getByRole('button', { name: 'Accept and continue' }).click()
  await expect(page.getByRole('dialog')).toBeHidden()
})

test('whoever has left a clinic joins the next one, and signs nothing for themselves either', async ({
  page,
  signIn,
  control,
}) => {
  await control({ set: { path: 'users/14', value: { baa_covered: false } } })
  await signIn('invited')
  await page.goto('/')
  const agreement = page.getByRole('dialog', { name: 'Accept the Business Associate Agreement' })
  await agreement.getByRole('button', { name: 'Join Riverside Clinic' }).click()
  const question = page.getByRole('dialog', { name: 'Join Riverside Clinic?' })
  await question.getByRole('button', { name: 'Join Riverside Clinic' }).click()
  await expect(page.getByText('You joined Riverside Clinic')).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('newer terms that cannot be recorded let people work until the next visit', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('terms')
  await page.goto('/')
  const dialog = page.getByRole('dialog', { name: 'Updated Terms and Privacy Policy' })
  await control({ rule: { on: 'POST /api/me/terms/acceptance', status: 500 } })
  await dialog.getByRole('button', { name: 'Continue' }).click()
  await expect(page.getByText("We couldn't record your acceptance. Try again")).toBeVisible()
  await expect(dialog).toBeHidden()

  await page.reload()
  await dialog.getByRole('button', { name: 'Continue' }).click()
  await expect(page.getByText('Terms accepted')).toBeVisible()
  await expect(dialog).toBeHidden()
})

test('who does not accept a newer agreement can sign out, even when the backend fails', async ({
  page,
  signIn,
  control,
}) => {
  await control(
    { set: { path: 'users/6', value: { baa_covered: false } } },
    { rule: { on: 'POST /api/auth/logout', status: 500 } },
  )
  await signIn('solo')
  await page.goto('/')
  const dialog = page.getByRole('dialog', { name: 'Accept the Business Associate Agreement' })
  await expect(dialog.getByRole('button', { name: 'Accept' })).toBeDisabled()
  await dialog.getByRole('button', { name: 'Sign out' }).click()
  await page.getByRole('button', { name: 'Yes' }).click()
  await opens(page, '/login')
})

test('an owner signs for the clinic while there is time', async ({ page, signIn }) => {
  await signIn('soon')
  await page.goto('/')
  const review = page.getByRole('button', { name: 'Review and sign' })
  await review.click()
  const dialog = page.getByRole('dialog', { name: 'Sign the new BAA for Lakeside Practice' })
  await dialog.getByRole('checkbox').click()
  await dialog.getByRole('button', { name: 'Sign later' }).click()

  await review.click()
  await expect(dialog.getByRole('checkbox')).not.toBeChecked()
  await dialog.getByRole('checkbox').click()
  await dialog.getByRole('button', { name: 'Accept and sign' }).click()
  await expect(page.getByText('Signed. The new BAA now covers Lakeside Practice')).toBeVisible()
  await expect(dialog).toBeHidden()
  await expect(review).toBeHidden()
})

test('an open page goes on over the last day to sign, until it hears of its user again', async ({
  page,
  signIn,
  control,
}) => {
  const lastDay = new Date().toISOString().slice(0, 10)
  await control({ set: { path: 'users/4', value: { baa_reaccept_by: `${lastDay}T00:00:00Z` } } })
  await signIn('clinician')
  await page.clock.install({ time: `${lastDay}T23:59:00Z` })
  await page.goto('/')
  await expect(page.getByRole('heading', { level: 1, name: /^(Good|Welcome)/ })).toBeVisible()
  // Somebody works on: the first touch after a rest would read the user anew.
  for (let seconds = 5; seconds <= 65; seconds += 5) {
    await page.clock.setSystemTime(Date.parse(`${lastDay}T23:59:00Z`) + seconds * 1_000)
    await page.mouse.move(seconds, 0)
  }
  await page.getByRole('navigation').getByRole('link', { name: 'Patients' }).click()
  await expect(page.getByRole('heading', { level: 1, name: 'Patients' })).toBeVisible()

  await page.evaluate(() => dispatchEvent(new Event('visibilitychange')))
  await opens(page, '/access-restricted')
})

test('a clinic without a valid agreement is closed until an owner signs', async ({
  page: member,
  browser,
  baseURL,
  signIn,
}) => {
  await signIn('overdue.member')
  await member.goto('/patients')
  await opens(member, '/access-restricted')
  await member.getByRole('button', { name: 'Check again' }).click()
  await expect(member.getByText('Not signed yet. Check again in a few minutes')).toBeVisible()

  const owner = await browser.newPage({ baseURL })
  await signIn('overdue', owner)
  await owner.goto('/')
  await opens(owner, '/access-restricted')
  await owner.getByRole('checkbox').click()
  await owner.getByRole('button', { name: 'Accept and sign' }).click()
  await opens(owner, '/')

  await member.getByRole('button', { name: 'Check again' }).click()
  await opens(member, '/')
  await owner.close()
})
