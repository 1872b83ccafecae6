/*
 * Plays the steps of the popup and of the card in the call against a stubbed browser with one
 * connected page, then compares the prompt events that page heard. `prompts` shortens them to
 * words such as 'shown meeting_detected' and drops events without a prompt field, so popup
 * openings and start requests do not appear in the lists.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { callStarted } from '../call/active-call'
import { registerAppPort } from './app-tabs'
import { pageIn, stubBrowser } from '../browser-fixture'
import {
  callCardShown,
  popupGone,
  popupPromptAnswered,
  popupShown,
  startRequestedFrom,
  telehealthInstructionsShown,
} from './usage-events'

const platform = 'google-meet'
let page: ReturnType<typeof pageIn>

beforeEach(() => {
  stubBrowser()
  page = pageIn(1)
  registerAppPort(page.port, { receive: () => undefined, gone: () => undefined })
})
afterEach(() => page.leave())

/** What was reported after the popup's own opening, in short. */
const prompts = () =>
  page.heard.flatMap((push) =>
    push.type === 'extension-analytics' && 'prompt' in push.analytics
      ? [`${push.analytics.event.replace('extension_prompt_', '')} ${push.analytics.prompt}`]
      : [],
  )

test.each([
  ['call', 'automatically', ['shown meeting_detected', 'closed meeting_detected']],
  ['awaiting-call-click', 'automatically', ['shown telehealth_waiting', 'closed telehealth_waiting']],
  ['recording', 'automatically', []],
  ['call', 'click', []],
] as const)('a popup that shows %s, opened by %s, and is closed: %j', (view, openedBy, reported) => {
  popupShown({ view, openedBy, platform })
  popupGone()
  // The first call cleared the open prompt, so this one must report nothing.
  popupGone()
  expect(prompts()).toEqual(reported)
})

test('a prompt that was answered does not count as closed', () => {
  popupShown({ view: 'call', openedBy: 'automatically', platform })
  // A start answers the prompt, so the popupGone that follows adds no 'closed'.
  startRequestedFrom({ trigger: 'toolbar', flow: 'from_call', platform })
  popupGone()
  telehealthInstructionsShown()
  popupPromptAnswered()
  popupGone()
  expect(prompts()).toEqual(['shown meeting_detected', 'shown telehealth_instructions'])
})

test('the card in the call counts once a call, however often it is drawn', async () => {
  // Both calls run at once for tab 7, and only one may be told that it was first.
  await Promise.all([callCardShown(7, platform), callCardShown(7, platform)])
  expect(prompts()).toEqual(['shown in_page_card'])
  // A started call on the same tab makes the card count anew, which brings the list to two.
  await callStarted({ platform, tabId: 7 })
  await callCardShown(7, platform)
  expect(prompts()).toHaveLength(2)
})
