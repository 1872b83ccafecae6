/*
 * Drives a browser through the banners and cards at the top of the app: invitations to a team, a
 * started call, referral credit, and a message that appears below a banner. Each test signs in as
 * a named account and then checks visibility or measured positions. `control` changes what the
 * backend holds or answers; where it runs before `goto` the first load already sees the change,
 * and the later calls need a reload or a new request to show. Locators are looked up anew at each
 * use, so one constant serves for both the visible and the hidden check.
 */
import { expect, test } from './fixtures.ts'

// On a device that has shown banners before, their place is kept.
test.beforeEach(async ({ page }) => {
  // An init script runs before the page's own scripts on each navigation, so the stored height is
  // also there after every `goto` and `reload`.
  await page.addInitScript(() => localStorage.setItem('banners-height', '94'))
})

test('invitations wait above every page, one after the other', async ({ page, signIn, control }) => {
  // Counted from now, so the invitation stays open whenever the test runs: 30 times 86,400,000 ms
  // are thirty days.
  const inAMonth = new Date(Date.now() + 30 * 86_400_000).toISOString()
  await control({ set: { path: 'team_invitations/2', value: { expires_at: inAMonth } } })
  await signIn('invited')
  await page.goto('/patients')

  await expect(page.getByRole('link', { name: 'Clara Nilsen' })).toBeVisible()
  const lakeside = page.getByRole('region', { name: /Ben Achterberg invited you to join Lakeside Practice/ })
  await expect(lakeside).toContainText('1 more invitation is waiting after this one.')
  // Scoped to the region, since a name given as a string also matches longer ones: "Decline" alone
  // would fit the "Decline invitation" button as well.
  await lakeside.getByRole('button', { name: 'Decline' }).click()
  await page.getByRole('button', { name: 'Decline invitation' }).click()
  await expect(page.getByText('You declined the invitation to Lakeside Practice')).toBeVisible()
  await expect(lakeside).toBeHidden()

  await page.getByRole('button', { name: 'Join Riverside Clinic' }).click()
  const question = page.getByRole('dialog', { name: 'Join Riverside Clinic?' })
  await expect(question).toContainText('3 patients')
  // The banner's button has the same name as the one that confirms, so the click is looked for
  // inside the dialog.
  await question.getByRole('button', { name: 'Join Riverside Clinic' }).click()
  await expect(page.getByText('You joined Riverside Clinic')).toBeVisible()
  await expect(page).toHaveURL('/')
  await expect(page.getByRole('button', { name: 'Join Riverside Clinic' })).toBeHidden()

  // The patients seen a moment ago stayed in the workspace that pauses.
  await page.getByRole('link', { name: 'Patients' }).click()
  // This wait has to come first: a count of zero would also pass on a list that has not loaded
  // yet.
  await expect(page.getByText('Your patients at Riverside Clinic')).toBeVisible()
  await expect(page.getByRole('link', { name: 'Clara Nilsen' })).toHaveCount(0)
})

test('an invitation scrolls away with the page of a phone', async ({ page, signIn }) => {
  await page.setViewportSize({ width: 375, height: 667 })
  await signIn('invited')
  await page.goto('/resource-center')
  const invitation = page.getByRole('region', { name: /invited you to join/ })
  // Seen before the scroll, or the last check would also pass for an invitation that was never in
  // view.
  await expect(invitation).toBeInViewport()
  // The `main` element is scrolled rather than the window, down to its full height.
  await page.getByRole('main').evaluate((main) => main.scrollTo(0, main.scrollHeight))
  await expect(invitation).not.toBeInViewport()
})

test('a card leaves in sight on a phone whether the session records', async ({ page, signIn, control }) => {
  await page.setViewportSize({ width: 375, height: 667 })
  await control({ set: { path: 'visits/102', value: { status: 'paused', duration: 60 } } })
  await signIn('owner')
  await page.goto('/visits/102/session?halvendExtension=start-session&platform=zoom')
  const card = page.getByRole('alert').filter({ hasText: 'Call started' })
  const status = page.getByRole('status').filter({ hasText: /^Paused$/ })
  await expect(card).toBeVisible()
  await expect(status).toBeVisible()
  // Gap in pixels between the lower edge of the status and the upper edge of the card. A status at
  // y 10 that is 30 high and a card at y 48 give 8. Zero or less means that they touch or overlap,
  // and a missing box gives null, which does not pass either.
  const distance = async () => {
    const [above, below] = [await status.boundingBox(), await card.boundingBox()]
    return above && below && below.y - above.y - above.height
  }
  await expect.poll(distance).toBeGreaterThan(0)
})

test('closed news of referral credit stay away until there is more', async ({ page, signIn, control }) => {
  await signIn('owner')
  await page.goto('/patients')
  const news = page.getByRole('region', { name: 'Riverside Clinic has earned $50.00 in referral credit' })
  await news.getByRole('button', { name: 'Dismiss' }).click()
  await expect(news).toBeHidden()

  // Listening starts before the reload, as the response could otherwise arrive unnoticed. Once it
  // is in and the link is drawn, hidden news means that they stay closed, not that they are still
  // loading.
  const summary = page.waitForResponse('**/api/referrals/summary')
  await page.reload()
  await summary
  await expect(page.getByRole('link', { name: 'Earn free months' })).toBeVisible()
  await expect(news).toBeHidden()
  await control({ set: { path: 'referrals/1', value: { converted_count: 4 } } })
  await page.reload()
  await expect(news).toBeVisible()
})

test('the message of a refused Save leaves its button free below a banner', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('owner')
  await page.goto('/note-templates/21/edit')
  await expect(page.getByRole('region', { name: /has earned/ })).toBeVisible()
  await page.getByRole('textbox', { name: 'Template name' }).fill('Shorter SOAP')
  // Set after the template has loaded, and for PUT alone, so that only saving is refused.
  await control({ rule: { on: 'PUT /api/note-templates/*', code: 'server_error' } })
  const save = page.getByRole('button', { name: 'Save' })
  await save.click()
  const message = page.getByText('Failed to update template')
  const button = await save.boundingBox()
  // The message has to start below the button's lower edge: with a button at y 120 that is 36
  // high, beyond 156. A button without a box makes the limit Infinity, so the check cannot pass by
  // accident.
  await expect
    .poll(async () => (await message.boundingBox())?.y)
    .toBeGreaterThan((button?.y ?? Infinity) + (button?.height ?? 0))
})
