import { expect, test } from 'vitest'
import { forgetAppTab, receiveSessionState } from './app-session'
import { stubBrowser } from './browser-fixture'
import { syncPresentation } from './presentation'

test('a drawing that the browser holds up never wins over a later one', async () => {
  stubBrowser()
  const badges: string[] = []
  let release = () => {}
  const heldUp = new Promise<void>((resolve) => (release = resolve))
  Object.assign(chrome, {
    action: {
      setBadgeBackgroundColor: () => heldUp,
      setBadgeTextColor: async () => undefined,
      setBadgeText: async ({ text }: { text: string }) => void badges.push(text),
      setTitle: async () => undefined,
    },
    contextMenus: { update: async () => undefined },
    tabs: { query: async () => [] },
  })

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
