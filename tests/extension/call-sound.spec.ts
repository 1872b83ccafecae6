import type { Page } from '@playwright/test'
import { letPatientHum, listenForPatient, listenToSpeech } from '../call-sound.ts'
import { expect, test, type Extension } from './fixtures.ts'

const MEET = 'https://meet.google.com/abc-defg-hij'

interface Journey {
  page: Page
  signIn: (name: string) => Promise<void>
  extension: Extension
}

/** Beside calls whose patients hum. */
async function openVisits({ page, signIn, extension }: Journey) {
  // Set on the context and not on one page, so that it also covers the call tabs that openCall
  // opens later.
  await letPatientHum(page.context(), 'https://meet.google.com/**')
  await signIn('owner')
  await page.goto('/visits')
  // Without this wait, the toolbar click could open another application page in front instead of
  // using this one.
  await extension.waitForApp()
}

async function startTelehealth(page: Page) {
  // openCall leaves the call's tab in front, so the application has to come back first.
  await page.bringToFront()
  await page.getByRole('button', { name: 'Start session', exact: true }).click()
  await page.getByRole('menuitem', { name: 'Telehealth' }).click()
}

/** The browser hands out a call's sound only after a click there: the page asks for it. */
async function recordCall({ page, extension }: Pick<Journey, 'page' | 'extension'>, call: Page) {
  await startTelehealth(page)
  // The dialog shows that the page now waits for the click. A click before that would test a
  // different path.
  await expect(page.getByRole('dialog', { name: 'Start the session from your call' })).toBeVisible()
  await extension.clickToolbarButton(call)
}

test('a call that the extension hands over is heard with the clinician, and named until it is closed', async ({
  page,
  extension,
  openCall,
  signIn,
}) => {
  const voices = listenToSpeech(page)
  await openVisits({ page, signIn, extension })
  const call = await openCall(MEET)
  await recordCall({ page, extension }, call)
  await expect(page.getByText('Recording audio from: Google Meet')).toBeVisible()
  // toEqual also compares order and length, so a third voice or a missing one keeps the poll going
  // until it times out.
  await expect.poll(voices).toEqual(['clinician', 'patient'])

  await page.getByRole('button', { name: 'Go to tab' }).click()
  await expect.poll(() => call.evaluate(() => document.visibilityState)).toBe('visible')
  await call.close()
  await expect(page.getByText('The Google Meet tab was closed')).toBeVisible()
  await expect.poll(voices).toEqual(['clinician'])
})

/** Runs in the extension's worker: each answer of a tab comes a second later. */
function answerLate() {
  // The function is sent to the worker as text, so it may use only its own variables and the
  // worker's globals. The real sendMessage is kept here, because sendLate would otherwise call
  // itself.
  const { sendMessage } = chrome.tabs
  const sendLate = async (tabId: number, message: unknown) => {
    await new Promise((resolve) => setTimeout(resolve, 1_000))
    return sendMessage(tabId, message)
  }
  Object.assign(chrome.tabs, { sendMessage: sendLate })
}

// Both runs choose one output before the session and another during it. They differ only in
// whether answerLate is installed.
for (const tab of ['call', 'busy call']) {
  test(`the patient of a ${tab} stays in the headset that was chosen there, before the session or during it`, async ({
    page,
    extension,
    openCall,
    signIn,
  }) => {
    // Must come before openVisits: an init script takes effect at the next navigation, and the
    // application's scripts have to find KnownContext in place of AudioContext. It is added to
    // this page alone, so the call's own contexts are not collected.
    await page.addInitScript(() => {
      const contexts: AudioContext[] = []
      class KnownContext extends AudioContext {
        constructor(options?: AudioContextOptions) {
          super(options)
          contexts.push(this)
        }
      }
      Object.assign(globalThis, { AudioContext: KnownContext, contexts })
    })
    // Contexts that still play to the default output have an empty sinkId and drop out. With two
    // contexts, one of them set to the second fake device, the result is ['Fake Audio Output 2'].
    // Labels are compared because a device's id differs from one origin to another.
    const outputsOfPage = () =>
      page.evaluate(async () => {
        const contexts: { sinkId?: unknown }[] = Reflect.get(globalThis, 'contexts')
        const devices = await navigator.mediaDevices.enumerateDevices()
        const chosen = contexts.flatMap(({ sinkId }) => (sinkId ? [sinkId] : []))
        return chosen.map((id) => devices.find(({ deviceId }) => deviceId === id)?.label)
      })
    await openVisits({ page, signIn, extension })
    const call = await openCall(MEET)
    const choose = (label: string) =>
      call.evaluate(async (wanted) => {
        const devices = await navigator.mediaDevices.enumerateDevices()
        // The second choice finds the element that the first one used, so the output changes on
        // the same voice, as when a clinician switches headsets mid-call.
        const voice = document.querySelector('audio') ?? document.body.appendChild(new Audio())
        voice.srcObject ??= new MediaStreamAudioDestinationNode(new AudioContext()).stream
        await voice.setSinkId(devices.find((device) => device.label === wanted)?.deviceId ?? '')
      }, label)
    await choose('Fake Audio Output 2')
    // Stands between the first choice and the click, so that the session's start already meets the
    // slow answers.
    if (tab === 'busy call') await extension.worker.evaluate(answerLate)
    await recordCall({ page, extension }, call)
    await expect(page.getByText('Recording audio from: Google Meet')).toBeVisible()
    await expect.poll(outputsOfPage).toEqual(['Fake Audio Output 2'])
    await choose('Fake Audio Output 1')
    await expect.poll(outputsOfPage).toEqual(['Fake Audio Output 1'])
  })
}

test('a session that waits for its call begins with a click in the call, at the second try if need be', async ({
  page,
  extension,
  openCall,
  signIn,
}) => {
  const voices = listenToSpeech(page)
  await openVisits({ page, signIn, extension })
  // Here the session is started before any call exists, so the page first asks to join one and
  // changes its question once openCall has brought the tab.
  await startTelehealth(page)
  await expect(page.getByRole('dialog', { name: 'Join your video call first' })).toBeVisible()
  const call = await openCall(MEET)
  const question = page.getByRole('dialog', { name: 'Start the session from your call' })
  await expect(question).toBeVisible()
  // The icon is not pinned here: who does not find it has another way.
  await expect(question.getByRole('button', { name: 'Go to my Google Meet call' })).toBeVisible()
  await expect(question.getByRole('button', { name: 'Share a tab instead' })).toBeVisible()
  // Makes exactly one capture fail. The first request with a consumerTabId puts the real function
  // back and then rejects, so the second click reaches the real one.
  await extension.worker.evaluate(() => {
    const { getMediaStreamId } = chrome.tabCapture
    Object.assign(chrome.tabCapture, {
      getMediaStreamId: (wanted: chrome.tabCapture.GetMediaStreamOptions) => {
        // The popup only asks whether it could.
        if (wanted.consumerTabId === undefined) return getMediaStreamId(wanted)
        Object.assign(chrome.tabCapture, { getMediaStreamId })
        return Promise.reject(new Error('The tab could not be captured'))
      },
    })
  })
  await extension.clickToolbarButton(call)
  await expect(question.getByRole('alert')).toContainText("We couldn't get the call's audio.")
  // As if the clinician had closed the popup: the next one notes what the icon says when it opens.
  await extension.worker.evaluate(() => {
    const openPopup = async () =>
      void Reflect.set(globalThis, 'iconAtPopup', await chrome.action.getBadgeText({}))
    Object.assign(chrome.action, { openPopup })
    // With an empty list the worker finds no popup open.
    Object.assign(chrome.runtime, { getContexts: () => Promise.resolve([]) })
  })
  await extension.clickToolbarButton(call)
  await expect(question).toBeHidden()
  const iconAtPopup = () => extension.worker.evaluate((): unknown => Reflect.get(globalThis, 'iconAtPopup'))
  // The value is undefined until openPopup has been called, hence the poll.
  await expect.poll(iconAtPopup).toBe('REC')
  await expect.poll(voices).toEqual(['clinician', 'patient'])
})

test('a call that broke off is heard again from the tab in which it is joined again, and no longer missed', async ({
  page,
  extension,
  openCall,
  signIn,
}) => {
  const voices = listenToSpeech(page)
  await openVisits({ page, signIn, extension })
  const call = await openCall(MEET)
  await recordCall({ page, extension }, call)
  await expect.poll(voices).toEqual(['clinician', 'patient'])

  // The runner tells each page that it is looked at, and whoever does so sees that the patient is missing.
  await page.evaluate(() => {
    Object.defineProperty(document, 'visibilityState', { value: 'hidden' })
    // Redefining the property tells no listener anything; the event makes the page look at it
    // again.
    document.dispatchEvent(new Event('visibilitychange'))
  })
  await call.close()
  await expect.poll(voices).toEqual(['clinician'])
  await expect(page).toHaveTitle('Patient audio stopped')
  // The same room under a slightly different address, in a new tab.
  const again = await openCall(`${MEET}?authuser=1`)
  // Joining again is not enough to record: the list goes empty, and both voices return only after
  // the click in the new tab.
  await expect.poll(voices).toEqual([])
  await extension.clickToolbarButton(again)
  await expect.poll(voices).toEqual(['clinician', 'patient'])
  await expect(page).toHaveTitle('Halvend')

  await again.close()
  await expect(page).toHaveTitle('Patient audio stopped')
  const popup = await extension.openPopup()
  // Sent from a page of the extension itself, where chrome.runtime is at hand. The title must
  // recover although the patient is still missing, because the session is over.
  await popup.evaluate(() => chrome.runtime.sendMessage({ type: 'end-session' }))
  await expect(page).toHaveTitle('Halvend')
})

test('a page that is busy for four seconds loses nothing of what the patient says meanwhile', async ({
  page,
  extension,
  openCall,
  signIn,
}) => {
  const speech = listenForPatient(page)
  await openVisits({ page, signIn, extension })
  await recordCall({ page, extension }, await openCall(MEET))
  // Speech has to be flowing before the measurement starts, or the first snapshot would say
  // nothing.
  await expect.poll(() => speech().sent).toBeGreaterThan(2)
  // On a crowded machine the call's own sound has gaps. A page that loses speech does so each time.
  await expect(async () => {
    // Each try takes a new snapshot, so gaps of an earlier try don't count. If 5 were sent before,
    // the poll ends once more than 11 are; a rise of withoutPatient from 0.30 to 0.38 passes, one
    // to 0.45 starts another try.
    const before = speech()
    await page.evaluate(() => {
      const end = performance.now() + 4_000
      // The empty loop is meant: it holds the page's main thread, so no timer or message handler
      // there runs until it ends.
      while (performance.now() < end);
    })
    await expect.poll(() => speech().sent).toBeGreaterThan(before.sent + 6)
    expect(speech().withoutPatient - before.withoutPatient).toBeLessThan(0.1)
  }).toPass({ timeout: 300_000 })
})
