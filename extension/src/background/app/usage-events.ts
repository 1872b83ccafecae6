/*
 * Turns what happens in the popup and on the card in the call into usage events. One module
 * variable remembers the prompt that the popup has open: showing sets it, an answer or a start
 * request clears it in silence, and popupGone reports it as closed only if it is still set. The
 * card leaves that variable alone.
 */
import type {
  CallPlatform,
  ExtensionPrompt,
  ExtensionStartFlow,
  ExtensionStartTrigger,
  PopupOpenedBy,
  PopupViewKind,
} from '@/services/browser-extension/types'
import { cardShown } from '../call/active-call'
import { trackEvent } from './analytics'

// When a prompt counts as shown, and when as closed without an answer.

/** What the open popup asks of the clinician. A popup that they opened themselves asks nothing. */
let openPrompt: ExtensionPrompt | null = null

export function popupShown(opened: {
  view: PopupViewKind
  openedBy: PopupOpenedBy
  platform: CallPlatform | null
}): void {
  // Stored even when null, so a popup without a prompt also clears one left over from before.
  openPrompt = promptOf(opened)
  trackEvent({ event: 'extension_popup_opened', view: opened.view, opened_by: opened.openedBy })
  if (openPrompt) {
    trackEvent({ event: 'extension_prompt_shown', prompt: openPrompt, platform: opened.platform })
  }
}

function promptOf({ view, openedBy }: { view: PopupViewKind; openedBy: PopupOpenedBy }) {
  if (openedBy !== 'automatically') return null
  if (view === 'awaiting-call-click') return 'telehealth_waiting'
  return view === 'call' ? 'meeting_detected' : null
}

export function telehealthInstructionsShown(): void {
  openPrompt = 'telehealth_instructions'
  trackEvent({ event: 'extension_prompt_shown', prompt: openPrompt, platform: null })
}

export function popupPromptAnswered(): void {
  openPrompt = null
}

export function popupGone(): void {
  if (openPrompt) trackEvent({ event: 'extension_prompt_closed', prompt: openPrompt, how: 'closed' })
  // Cleared after the report, so a repeated call reports nothing.
  openPrompt = null
}

export function startRequestedFrom(start: {
  trigger: ExtensionStartTrigger
  flow: ExtensionStartFlow
  platform: CallPlatform
}): void {
  // Without this, the popup's closing after a start would count as a prompt closed without an
  // answer.
  popupPromptAnswered()
  trackEvent({ event: 'extension_start_requested', ...start })
}

/** Once per call and tab, however often the card is drawn. */
export async function callCardShown(tabId: number, platform: CallPlatform): Promise<void> {
  // A failed lookup counts as not first: the event is lost, but the caller sees no rejection.
  const isFirst = await cardShown(tabId).catch(() => false)
  if (isFirst) trackEvent({ event: 'extension_prompt_shown', prompt: 'in_page_card', platform })
}

export function callCardDismissed(): void {
  trackEvent({ event: 'extension_prompt_closed', prompt: 'in_page_card', how: 'dismissed' })
}
