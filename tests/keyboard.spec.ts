/*
 * Walks through a clinician's work, from signing in to exporting a note, with key presses alone.
 * Controls are reached by pressing Tab until the focus is on the one wanted, and after a change of
 * page, menu or dialog the test checks where the focus has landed. At several stops the axe
 * library is run inside the page to find controls without a name.
 */
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import type { Page } from '@playwright/test'
import type { AxeResults } from 'axe-core'
import { expect, test } from './fixtures.ts'

/**
 * Read as text because it has to run in the browser, not here. An ES module has no `require` of
 * its own, so one is made to find the package.
 */
const AXE = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8')

const NAMES = [
  'label',
  'select-name',
  'button-name',
  'link-name',
  'aria-input-field-name',
  'aria-toggle-field-name',
  'aria-dialog-name',
  'aria-command-name',
]

/** The controls that a screen reader could not name on the page as it stands. */
async function nameless(page: Page) {
  // Loaded anew on each call, since a page loses its globals when it navigates.
  await page.evaluate(AXE)
  const { violations } = await page.evaluate<AxeResults>(`axe.run({ runOnly: ${JSON.stringify(NAMES)} })`)
  // One line for each element, such as `button-name: #save`, so a failing comparison with `[]`
  // shows at once what lacks a name and where.
  return violations.flatMap(({ id, nodes }) => nodes.map(({ target }) => `${id}: ${target.join(' ')}`))
}

/** Goes to a control by Tab alone, and never through nothing. */
async function tabTo(page: Page, name: string) {
  const control = page
    .getByRole('button', { name, exact: true })
    .or(page.getByRole('textbox', { name, exact: true }))
    .or(page.getByRole('menuitem', { name, exact: true }))
  // Matches while the focused element is the wanted control, so a count of 0 means Tab has to go
  // on.
  const target = page.locator(':focus').and(control)
  await expect(control.filter({ visible: true }).first()).toBeAttached()
  // Looks before it presses, so a control that already has the focus costs no Tab. After 40
  // presses it gives up, and the check below fails because nothing matches.
  for (let step = 0; step < 40 && (await target.count()) === 0; step += 1) {
    await page.keyboard.press('Tab')
  }
  await expect(target).toBeInViewport()
}

async function press(page: Page, name: string) {
  await tabTo(page, name)
  await page.keyboard.press('Enter')
}

test('a clinician signs in, records a visit and exports its note with the keyboard alone', async ({
  page,
  control,
}) => {
  test.slow()
  await control({ set: { path: 'settings', value: { pace_ms: 5, timings: { 'spoken-word': 10 } } } })
  await page.goto('/login')
  await expect(page.getByRole('textbox', { name: 'Email' })).toBeVisible()
  expect(await nameless(page)).toEqual([])
  await tabTo(page, 'Email')
  await page.keyboard.type('owner@demo.example')
  await tabTo(page, 'Password')
  await page.keyboard.type('Local-pass-1')
  await page.keyboard.press('Enter')

  await expect(page.getByRole('heading', { level: 1 })).toBeFocused()
  expect(await nameless(page)).toEqual([])
  await press(page, 'Start session')
  // The menu opens with its first item focused, which is why a bare Enter can choose it.
  await expect(page.getByRole('menuitem', { name: 'In-person' })).toBeFocused()
  await page.keyboard.press('Enter')

  await expect(page.getByRole('heading', { level: 1 })).toBeFocused()
  await press(page, 'Show transcription')
  // `nth` counts from 0, so this waits for the fourth paragraph, by which time the transcript is
  // filling.
  await expect(page.getByRole('log', { name: 'Transcript' }).getByRole('paragraph').nth(3)).toBeVisible()
  expect(await nameless(page)).toEqual([])
  await press(page, 'Pause')
  // The pressed button gives way to 'Resume'. If the focus were lost with it, the next Tab would
  // start from somewhere else.
  await expect(page.getByRole('button', { name: 'Resume' })).toBeFocused()
  await press(page, 'End session')
  await expect(page.getByRole('dialog', { name: 'End session' })).toBeFocused()
  await press(page, 'End and save')

  const more = page.getByRole('button', { name: 'More note actions' })
  await expect(more).toBeVisible()
  // The page has followed the writing down; what has the focus stands further up.
  await expect(page.locator(':focus')).toBeAttached()
  expect(await nameless(page)).toEqual([])
  await press(page, 'More note actions')
  // Listens before the menu is used, as the download may begin right after Enter.
  const download = page.waitForEvent('download')
  await expect(page.getByRole('menuitem').first()).toBeFocused()
  // Typing a letter jumps to the item that starts with it, here from the first one to 'PDF'.
  await page.keyboard.press('P')
  await expect(page.getByRole('menuitem', { name: 'PDF' })).toBeFocused()
  await page.keyboard.press('Enter')
  expect((await download).suggestedFilename()).toMatch(/\.pdf$/)
  await expect(more).toBeFocused()
})
