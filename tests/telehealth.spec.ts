/*
 * Runs telehealth sessions in a browser with generated sound and checks whose voices reach the
 * speech service. `listenToSpeech` is set up before a session starts and gives a function that the
 * tests poll until the expected speakers are there. The patient is heard either from a meeting tab
 * that `openCall` adds to the context, or from a tone that `openDesktopWindow` feeds through a
 * bridge it puts into the page.
 */
import type { BrowserContext, Page } from '@playwright/test'
import { BROWSER_WITH_SOUND, letPatientHum, listenToSpeech, PATIENT_HERTZ } from './call-sound.ts'
import { expect, test } from './fixtures.ts'

// One browser of its own kind is enough.
test.describe.configure({ mode: 'default' })
test.use({ explainsTabSharing: true, permissions: ['microphone'], launchOptions: BROWSER_WITH_SOUND })

/**
 * The sound is set up before the tab loads its address. The tab is returned because closing it is
 * how a test ends the sharing.
 */
async function openCall(context: BrowserContext) {
  await letPatientHum(context, 'https://meet.example/**')
  const call = await context.newPage()
  await call.goto('https://meet.example/room')
  return call
}

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

async function startTelehealth(page: Page) {
  await page.goto('/visits')
  await press(page, 'Start session')
  await page.getByRole('menuitem', { name: 'Telehealth' }).click()
}

test('the speech service hears both sides of a call, also from a tab that is shared later', async ({
  page,
  context,
  signIn,
}) => {
  const voices = listenToSpeech(page)
  const call = await openCall(context)
  await signIn('owner')
  await startTelehealth(page)
  await press(page, 'Continue')
  await expect.poll(voices).toEqual(['clinician', 'patient'])

  // The end of the tab also ends its sound, while the session goes on with the clinician alone.
  await call.close()
  await expect(page.getByText('The meeting tab is no longer shared.')).toBeVisible()
  await expect.poll(voices).toEqual(['clinician'])

  await openCall(context)
  // A new meeting tab is not picked up by itself; resuming brings back the question that lets it
  // be shared.
  await press(page, 'Pause')
  await press(page, 'Resume')
  await press(page, 'Continue')
  await expect.poll(voices).toEqual(['clinician', 'patient'])
  // A reload ends the streams the page held, so resuming has to ask for the tab again.
  await page.reload()
  await press(page, 'Resume')
  await expect(page.getByRole('dialog', { name: 'Share your meeting tab' })).toBeVisible()
})

test('a clinician who shares nothing starts nothing, and is told how to try again', async ({
  page,
  context,
  signIn,
}) => {
  // This is the error a browser gives when its sharing prompt is dismissed. Init scripts work from
  // the next navigation on, so it is added before the sign-in.
  await context.addInitScript(() => {
    navigator.mediaDevices.getDisplayMedia = () => Promise.reject(new DOMException('', 'NotAllowedError'))
  })
  await signIn('owner')
  await startTelehealth(page)
  const question = page.getByRole('dialog', { name: 'Share your meeting tab' })
  await question.getByRole('button', { name: 'Continue' }).click()
  await expect(question.getByRole('alert')).toContainText('Nothing was shared')
  await expect(question.getByRole('button', { name: 'Try again' }).last()).toBeEnabled()

  await page.keyboard.press('Escape')
  await expect(question).toBeHidden()
  await expect(page.getByRole('button', { name: 'Start session', exact: true })).toBeEnabled()
  await expect(page).toHaveURL(/\/visits$/)
})

/** The shell of a Mac gives what the computer plays: a tenth of a second at a time, and never in whole samples. */
const openDesktopWindow = (page: Page, token: string) =>
  page.addInitScript(
    ([token, hertz]) => {
      let feeding: ReturnType<typeof setInterval>
      let heard = 0
      // `heard` counts on across the portions, so the tone has no jump where one ends and the next
      // begins.
      const sample = () => Math.sin((2 * Math.PI * hertz * (heard += 1)) / 16_000) * 8_000
      const listeners = new Set<(bytes: Uint8Array) => void>()
      const answers: Record<string, unknown> = {
        getAuthToken: () => Promise.resolve(token),
        checkPermissions: () => ({ microphone: 'granted', accessibility: true }),
        onSystemAudioData: (listener: (bytes: Uint8Array) => void) => {
          listeners.add(listener)
          return () => listeners.delete(listener)
        },
        startSystemAudio: () => {
          feeding = setInterval(() => {
            // 1,600 samples at 16,000 a second last the 100 ms of the timer and take 3,200 bytes.
            // The cut leaves parts of 999 and 2,201 bytes, so the two bytes of one sample arrive
            // separately and the listener has to join them.
            const bytes = new Uint8Array(Int16Array.from({ length: 1_600 }, sample).buffer)
            for (const tell of listeners)
              for (const part of [bytes.slice(0, 999), bytes.slice(999)]) tell(part)
          }, 100)
          document.documentElement.dataset['systemAudio'] = 'on'
        },
        stopSystemAudio: () => {
          clearInterval(feeding)
          document.documentElement.dataset['systemAudio'] = 'off'
        },
      }
      const bridge = new Proxy(answers, {
        // Names not listed above still get an answer: those with "on" give a function that ends
        // the subscription, the others a promise of null.
        get: (_, name: string) =>
          answers[name] ?? (name.startsWith('on') ? () => () => {} : () => Promise.resolve(null)),
      })
      Object.assign(globalThis, { IS_DESKTOP_APP: true, PLATFORM: 'darwin', desktopBridge: bridge })
    },
    [token, PATIENT_HERTZ] as const,
  )

test('the desktop application hears a call without a question, for as long as the session lasts', async ({
  page,
  openDesktopSession,
}) => {
  const voices = listenToSpeech(page)
  // The bridge hands out the token, so this test needs no `signIn`.
  await openDesktopWindow(page, await openDesktopSession('owner'))
  await page.goto('/#/visits')
  await press(page, 'Start session')
  await page.getByRole('menuitem', { name: 'Telehealth' }).click()
  await expect.poll(voices).toEqual(['clinician', 'patient'])
  await press(page, 'End session')
  await press(page, 'End and save')
  await expect(page.locator('html')).toHaveAttribute('data-system-audio', 'off')
})
