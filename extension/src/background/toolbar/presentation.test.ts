import { expect, test } from 'vitest'
import { forgetAppTab, receiveSessionState } from '../app/reported-sessions'
import { stubBrowser } from '../browser-fixture'
import { syncPresentation } from './presentation'

/** A toolbar that keeps what is drawn on it. */
function stubToolbar(setBadgeBackgroundColor: () => Promise<void> = async () => undefined) {
  stubBrowser()
  const badges: string[] = []
  const titleByTab = new Map<number | undefined, string>()
  Object.assign(chrome, {
    action: {
      setBadgeBackgroundColor,
      setBadgeTextColor: async () => undefined,
      setBadgeText: async ({ text }: { text: string }) => void badges.push(text),
      setPopup: async () => undefined,
      setTitle: async ({ tabId, title }: { tabId?: number; title: string }) =>
        void titleByTab.set(tabId, title),
    },
    contextMenus: { update: async () => undefined },
    tabs: { query: async () => [], sendMessage: async () => undefined },
  })
  return { badges, titleByTab }
}

test('a drawing that the browser holds up never wins over a later one', async () => {
  let release = () => {}
  const heldUp = new Promise<void>((resolve) => (release = resolve))
  const { badges } = stubToolbar(() => heldUp)

  receiveSessionState(1, { live: true, recordingStartedAt: 1 })
  const recording = syncPresentation()
  await new Promise((resolve) => setTimeout(resolve))
  forgetAppTab(1)
  const over = syncPresentation()
  await new Promise((resolve) => setTimeout(resolve))
  release()
  await Promise.all([recording, over])
  expect(badges).toEqual(['REC', ''])
})

test('over a call that has ended, the icon does not go on speaking of its recording', async () => {
  const { titleByTab } = stubToolbar()
  receiveSessionState(1, { live: true, recordingStartedAt: 1 })
  await syncPresentation([7])
  expect(titleByTab.get(7)).toBe('Halvend is recording your session')
  forgetAppTab(1)
  await syncPresentation()
  expect(titleByTab.get(7)).toBe('Halvend')
})
