// Puts a presentation on the browser's toolbar and menu. Tabs disappear at any time, and take nothing else with them.
import type { ActionBadge } from './action-badge'
import { setRecordMenuVisible } from './context-menu'
import { isOpeningPopupOn } from './popup-launcher'
import { presentationFor } from './presentation-rules'
import type { PresentationState } from './presentation-state'
import { readActiveTabId } from '../tabs'

export async function drawBadge({ text, color, title }: ActionBadge): Promise<void> {
  // Without a colour the earlier ones stay; text and title are set all the same.
  if (color) {
    await chrome.action.setBadgeBackgroundColor({ color: color.background })
    await chrome.action.setBadgeTextColor({ color: color.text })
  }
  await chrome.action.setBadgeText({ text })
  await chrome.action.setTitle({ title })
}

export async function drawTabAction(state: PresentationState, tabId: number): Promise<void> {
  // While a popup is being opened on this tab, its popup and title stay as they are, so the
  // drawing cannot change them midway.
  if (isOpeningPopupOn(tabId)) return
  const { popup, title } = presentationFor(state, tabId).tabAction
  const drawing = [chrome.action.setPopup({ tabId, popup }), chrome.action.setTitle({ tabId, title })]
  // A tab that closed meanwhile makes these calls reject. `allSettled` absorbs that, and lets one
  // succeed where the other fails.
  await Promise.allSettled(drawing)
}

export async function drawRecordMenu(state: PresentationState): Promise<void> {
  const tabId = await readActiveTabId()
  // With no active tab the menu is hidden.
  await setRecordMenuVisible(tabId !== null && presentationFor(state, tabId).showRecordMenu)
}
