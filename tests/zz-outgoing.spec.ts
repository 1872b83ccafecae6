import { writeFileSync } from 'node:fs'
import type { Page } from '@playwright/test'
import type { World } from '../local/core/world/world.ts'
import { drawEveryLot, expect, test } from './fixtures.ts'

const ME = 'owner@demo.example'

/** What a note may link to, each of which tells who the patient is. */
const LINKS = ['mailto:h.m.1961@mail.example', 'tel:+12025550143', 'https://portal.example/records/hm-1961']
const FILE = 'Passport-of-HM.png'

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

test('what leaves the page names no patient, repeats nothing that was said and lets nobody in', async ({
  page,
  baseURL,
  services: { world },
  control,
  log,
}) => {
  test.slow()
  await control({ set: { path: 'settings', value: { timings: { 'spoken-word': 10 } } } })
  await page.addInitScript(drawEveryLot)
  // Only there do the built pages report anything (settings/preview.env).
  const open = (path: string) => page.goto(`${baseURL}`.replace('localhost', 'app.localhost') + path)

  const notes = world.collection('notes').all()
  const note = notes.find(({ visit_id, body }) => visit_id === 110 && body)
  if (!note) throw new Error('No note of the visit has a body.')
  note.body += `<p>${LINKS.map((address) => `<a href="${address}">Contact</a>`).join(' ')}</p>`

  await open('/reset-password?token=reset-token&email=invited@demo.example')
  await expect(page.getByRole('heading', { name: 'Set a new password' })).toBeVisible()
  await open('/team-invitations/accept/?token=invite-lakeside')
  await page.getByRole('link', { name: 'Sign in' }).click()
  await page.getByLabel('Email', { exact: true }).first().fill(ME)
  await page.getByLabel('Password', { exact: true }).fill('Local-pass-1')
  await press(page, 'Sign in')
  await expect(page.getByRole('heading', { name: 'This invitation is for a different email' })).toBeVisible()

  await open('/patients?searchText=Helen')
  await expect(page.getByRole('heading', { name: 'Patients' })).toBeVisible()
  await open('/visits/110')
  await expect(page.getByRole('region', { name: 'Examination' })).toContainText('Sin edema de tobillos')
  await page.getByRole('tab', { name: 'Enhanced' }).click()
  await page.getByRole('link', { name: 'Contact' }).first().hover()
  await page.getByRole('button', { name: 'Olivia Reyes' }).click()
  await page.getByRole('menuitem', { name: 'Give us feedback' }).click()
  await page
    .locator('input[type=file]')
    .setInputFiles({ name: FILE, mimeType: 'image/png', buffer: Buffer.of() })
  await open('/visits/101/session')
  await press(page, 'Start session')
  await press(page, 'Show transcription')
  const lines = page.getByRole('log', { name: 'Transcript' }).getByRole('paragraph')
  await expect(lines.nth(3)).toBeVisible()
  const said = await lines.allTextContents()
  await control({ rule: { on: 'PUT /api/visits/*', status: 500, times: 0 } })
  await press(page, 'End session')
  await press(page, 'End and save')
  await expect(page.getByText("We couldn't end this session, please end it again")).toBeVisible()

  const events = () => log('kind=event')
  const kinds = async () => (await events()).map(({ source, name }) => `${String(source)} ${String(name)}`)
  await expect
    .poll(kinds)
    .toEqual(
      expect.arrayContaining([
        'ga4 page_view',
        'posthog $identify',
        'posthog $snapshot',
        'sentry event',
        'sentry transaction',
        'sentry replay_recording',
      ]),
    )
  // Our own words arrive readable with the last screen, so other words would, too.
  await expect.poll(async () => JSON.stringify(await events()).includes('Pre-session notes')).toBe(true)

  writeFileSync('/tmp/outgoing/events.json', JSON.stringify(await events()))
  // Product analytics, and nobody else, gets the clinician's own address.
  const sent = JSON.stringify(await events())
    .replaceAll(`"email":"${ME}"`, '')
    .replaceAll(/%[\dA-F]{2}/g, ' ') // in an address, these stand between words
  // Once before the sign-in and once after it.
  expect(sent.match(/"ep.route_name":"\/team-invitations\/accept"/g)).toHaveLength(2)
  // It stays in the browser for the next person, and its cookie travels with every request to our own hosts.
  const remembered = (await page.evaluate(storedByAnalytics)).replaceAll(/%[\dA-F]{2}/g, ' ')
  expect(remembered).toContain('initial_person_info')
  const secrets = [
    ...said,
    FILE,
    ...LINKS.map((address) => address.replace(/^\w+:\W*/, '')),
    'Sin edema',
    'reset-token',
    'invite-lakeside',
    ...secretsOf(world),
  ]
  expect(secrets.flatMap((secret) => findWord(secret, `${sent} ${remembered}`))).toEqual([])
})

/** Names, e-mail addresses, sessions and access tokens. */
function secretsOf(world: World): string[] {
  const patients = world.collection('patients').all()
  const users = world.collection('users').all()
  const named = (['guest_profiles', 'sessions', 'account_tokens'] as const).flatMap((name) =>
    world.collection(name).all(),
  )
  return [
    ...patients.flatMap(({ first_name, last_name }) => [first_name, last_name]),
    ...users.map(({ email_address }) => email_address),
    ...named.map(({ id }) => id),
  ]
}

/** The word with what stands before it, to tell where it got through. "Ito" is a name, but not in "monitor". */
function findWord(word: string, text: string) {
  const escaped = word.replaceAll(/[\\^$.*+?()[\]{}|]/g, '\\$&')
  const at = text.search(new RegExp(`(?<![\\p{L}\\p{N}])${escaped}(?![\\p{L}\\p{N}])`, 'u'))
  return at < 0 ? [] : [text.slice(Math.max(0, at - 200), at + word.length)]
}

/** Runs in the page. */
function storedByAnalytics() {
  const entries = Object.entries(localStorage).filter(([key]) => key.startsWith('ph_'))
  return document.cookie + JSON.stringify(entries)
}
