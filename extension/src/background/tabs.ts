// Tabs and windows disappear at any time: a look-up that fails answers null.

export async function readTab(tabId: number): Promise<chrome.tabs.Tab | null> {
  try {
    return await chrome.tabs.get(tabId)
  } catch {
    return null
  }
}

export async function readWindowId(tabId: number): Promise<number | null> {
  return (await readTab(tabId))?.windowId ?? null
}

/** Without a window: the tab that the clinician saw last. */
export async function readActiveTabId(windowId?: number): Promise<number | null> {
  try {
    const [tab] = await chrome.tabs.query({
      active: true,
      ...(windowId === undefined ? { lastFocusedWindow: true } : { windowId }),
    })
    return tab?.id ?? null
  } catch {
    return null
  }
}

/** Brings the tab forward, then its window. */
export async function focusTab(tab: chrome.tabs.Tab): Promise<void> {
  if (tab.id === undefined) return
  await chrome.tabs.update(tab.id, { active: true })
  await chrome.windows.update(tab.windowId, { focused: true })
}
