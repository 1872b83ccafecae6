/*
 * Guards how the app's scripts reach a browser: how much a guest downloads first, what is fetched
 * ahead, and how a page recovers when a script is missing or late. Listeners and routes are set
 * before the navigation they concern, because they do not catch requests already made. Missing
 * files are imitated by answering 404 or by aborting a request that was held.
 */
import { gzipSync } from 'node:zlib'
import type { Route } from '@playwright/test'
import { expect, test } from './fixtures'

const FIRST_DOWNLOAD_KB = 300

test('guests wait for a small download', async ({ page }) => {
  // What waits for a quiet moment never comes here, so only the first download is counted.
  await page.addInitScript(() => (globalThis.requestIdleCallback = () => 0))
  // The listener cannot wait for a body, so it collects promises, which are awaited once the form
  // can be used.
  const scripts: Promise<Buffer>[] = []
  page.on('response', (answer) => {
    if (answer.url().endsWith('.js')) scripts.push(answer.body())
  })
  await page.goto('/login')
  await expect(page.getByLabel('Email', { exact: true })).toBeEditable()
  // `body` gives the unpacked script, so it is packed again here: one that shrinks to 45,000 bytes
  // counts as 45.
  const kilobytes = (await Promise.all(scripts)).map((script) => gzipSync(script).length / 1_000)
  const sum = kilobytes.reduce((total, size) => total + size, 0)
  expect(sum, 'tests/bench/cold-start.ts prints what is in it').toBeLessThan(FIRST_DOWNLOAD_KB)
})

test('the signed-in screens come while somebody still signs in', async ({ page }) => {
  // The wait begins before the page is opened, or a quick download would be missed.
  const screens = page.waitForEvent('requestfinished', (request) =>
    request.url().includes('/assets/screens-'),
  )
  await page.goto('/login')
  await screens
  await expect(page.getByLabel('Email', { exact: true })).toBeEditable()
})

test('a page that is opened in the minute of a release reloads by itself', async ({ page, signIn }) => {
  await signIn('owner')
  await page.route('**/version.json', (route) => route.fulfill({ json: { buildId: 'newer' } }))
  const user = page.waitForResponse('**/api/me')
  const missing = async (route: Route) => {
    // By then the router waits for the same file as what is fetched ahead.
    await (await user).finished()
    await route.fulfill({ status: 404 })
  }
  // Only the first request fails, so the page finds the file after its reload.
  await page.route('**/assets/screens-*', missing, { times: 1 })
  await page.goto('/')
  await expect(page.getByRole('heading', { name: 'Next up' })).toBeVisible()
})

test('a page from before a release, which the browser had kept, is read anew, and only once', async ({
  page,
}) => {
  let opened = 0
  page.on('request', (request) => (opened += Number(request.isNavigationRequest())))
  // Asked anew at each request: the first opening gets 404, and the second, with `opened` at 2,
  // gets the script.
  let isGone = () => opened === 1
  await page.route('**/assets/index-*.js', (route) =>
    isGone() ? route.fulfill({ status: 404 }) : route.continue(),
  )
  await page.goto('/login')
  await expect(page.getByLabel('Email', { exact: true })).toBeEditable()

  // Whatever keeps a script away for good must not have the page reload without end.
  isGone = () => true
  opened = 0
  await page.addInitScript(() => {
    const [visit] = performance.getEntriesByType('navigation')
    const isReload = visit instanceof PerformanceNavigationTiming && visit.type === 'reload'
    // The text appears only in a reloaded page, 100 ms after an error, which leaves time for an
    // unwanted further reload to be counted.
    const tell = () => setTimeout(() => isReload && document.body.append('Still gone'), 100)
    // Errors of loading a script do not bubble, so they are heard only while capturing.
    addEventListener('error', tell, { capture: true })
  })
  await page.goto('/login')
  await expect(page.getByText('Still gone')).toBeVisible()
  expect(opened).toBe(2)
})

test('a mailed link whose page comes late or not at all is not called invalid', async ({ page }) => {
  const start = await (await page.request.get('/')).text()
  // Files named in the start page pass; only those fetched later are held.
  const isLater = ({ pathname }: URL) => pathname.startsWith('/assets/') && !start.includes(pathname)
  const waiting: Route[] = []
  await page.route(isLater, (route) => void waiting.push(route))
  await page.goto('/reset-password?token=007&email=solo@demo.example')
  await expect(page.getByText('Opening the page…')).toBeVisible()
  await Promise.all(waiting.map((route) => route.abort()))
  const reload = page.getByRole('button', { name: 'Reload page' })
  await expect(reload).toBeVisible()
  // The route has to go first, or the reloaded page would wait again.
  await page.unroute(isLater)
  await reload.click()
  await expect(page.getByLabel('Confirm password')).toBeVisible()
})
