import { vi } from 'vitest'
import { browser, FakeDevice, FakeWindow } from './fake-browser'
import { answerRequest } from './fake-visits'
import * as ownPage from './page'

interface Device {
  window: FakeWindow
  page: typeof ownPage
}

const own: Device = { window: browser.window, page: ownPage }
/** Its page has modules of its own. It is loaded once, for that takes long. */
let other: Device | undefined
let inHand = own

/** The clinician speaks into one device, and presses its buttons. */
export const onDevice = <Result>(act: (page: typeof ownPage) => Result) =>
  inHand.window.run(() => act(inHand.page))

export function goOnlineEverywhere() {
  for (const device of [own, other]) device?.window.run(() => browser.goOnline(true))
}

/** True when the device in hand took it. The other one may still listen, where nobody speaks. */
export function hearWord(word: number) {
  const resting = inHand === own ? other : own
  resting?.window.run(() => browser.hear(0))
  return onDevice(() => browser.hear(word))
}

/** The session's page is opened there, which takes a network, and the session goes on. */
export async function takeOtherDevice() {
  const visitId = onDevice(({ live }) => live().visitId) ?? 1
  if (!other) {
    vi.resetModules()
    const window = new FakeWindow(new Map(), new FakeDevice())
    other = { window, page: await window.run(() => import('./page')) }
  }
  inHand = inHand === own ? other : own
  onDevice(() => browser.goOnline(true))
  onDevice(({ isOpen, openPage }) => isOpen() || openPage(answerRequest))
  onDevice(({ showVisit }) => showVisit(visitId))
  await browser.clock.advance(1_000)
  onDevice(({ press }) => press.resume())
}

/** What no record took, but the clinician can read on the device that has heard it. */
export const refusedLines = () =>
  [own, other].flatMap((device) => device?.window.run(() => [...device.page.takeRefusedLines()]) ?? [])

/** Gives whether a microphone was still open somewhere. */
export async function leaveAllDevices() {
  const used = other ? [own, other] : [own]
  for (const { window, page } of used) window.run(() => page.isOpen() && page.leavePage())
  inHand = own
  await browser.clock.advance(200_000)
  for (const { window } of used) window.memory.clear()
  return used.some(({ window }) => window.openTracks.size > 0)
}
