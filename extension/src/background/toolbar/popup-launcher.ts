// Opens the popup without a click. Browsers before version 127 cannot: there the icon alone shows what is going on.
import { POPUP_OPENED_AUTOMATICALLY_URL } from '../../shared/popup-urls'
import { readTab, readWindowId } from '../tabs'

/** The browser tells of a moved focus a moment before or after the popup that moved it comes or goes. */
const FOCUS_SETTLES_WITHIN_MS = 1_000

let openPopups = 0
let lastFocusMoveAt = 0
/** Tabs whose icon keeps the popup's page until the browser has opened it. */
const openingTabIds = new Set<number>()

export function popupOpened() {
  openPopups += 1
}

export function popupClosed() {
  openPopups = Math.max(0, openPopups - 1)
  lastFocusMoveAt = Date.now()
}

export const isPopupShowing = () => openPopups > 0

/** A popup that opens or closes moves the focus too: nobody has come back then. */
export const isPopupMovingFocus = () =>
  isPopupShowing() || openingTabIds.size > 0 || Date.now() - lastFocusMoveAt < FOCUS_SETTLES_WITHIN_MS

export const isOpeningPopupOn = (tabId: number) => openingTabIds.has(tabId)

interface PopupOccasion {
  canOpenPopup: boolean
  sessionBlocksCallPopup: boolean
  tab: Pick<chrome.tabs.Tab, 'active' | 'incognito'> | null
  windowFocused: boolean
}

/** Only over the call that the clinician is looking at. */
const shouldAutoOpenPopup = ({ canOpenPopup, sessionBlocksCallPopup, tab, windowFocused }: PopupOccasion) =>
  canOpenPopup && !sessionBlocksCallPopup && tab !== null && tab.active && !tab.incognito && windowFocused

/**
 * Opens the popup over a call, marked as not clicked for. The tab may have no popup page at that moment, so it gets one
 * until `restore` draws it again.
 */
export async function autoOpenPopupForCall(
  tabId: number,
  restore: (tabId: number) => Promise<void>,
  sessionBlocksCallPopup: boolean,
): Promise<boolean> {
  const tab = await readTab(tabId)
  const windowFocused = tab !== null && (await isWindowFocused(tab.windowId))
  const occasion = { canOpenPopup: canOpenPopup(), sessionBlocksCallPopup, tab, windowFocused }
  if (!tab || !shouldAutoOpenPopup(occasion)) return false
  openingTabIds.add(tabId)
  try {
    await chrome.action.setPopup({ tabId, popup: POPUP_OPENED_AUTOMATICALLY_URL })
    return await openPopup(tab.windowId)
  } catch {
    return false
  } finally {
    openingTabIds.delete(tabId)
    lastFocusMoveAt = Date.now()
    await restore(tabId).catch(() => undefined)
  }
}

/** Shows the page that the window's active tab has for its popup; true also when one is open already. */
export async function showPopupOnWindow(windowId: number): Promise<boolean> {
  if (await isPopupOpen()) return true
  return canOpenPopup() && openPopup(windowId)
}

export async function showPopupForTab(tabId: number): Promise<boolean> {
  const windowId = await readWindowId(tabId)
  return windowId !== null && showPopupOnWindow(windowId)
}

const canOpenPopup = () => typeof chrome.action.openPopup === 'function'

async function openPopup(windowId: number): Promise<boolean> {
  try {
    await chrome.action.openPopup({ windowId })
    return true
  } catch {
    return false
  }
}

export async function isPopupOpen(): Promise<boolean> {
  try {
    return (await chrome.runtime.getContexts({ contextTypes: ['POPUP'] })).length > 0
  } catch {
    return false
  }
}

async function isWindowFocused(windowId: number): Promise<boolean> {
  try {
    return (await chrome.windows.get(windowId)).focused
  } catch {
    return false
  }
}
