import { setStartingOnTab, startingTabIds } from './app-session'
import { isAppTabConnected } from './app-transport'
import { syncPresentation } from './presentation'

/** Marks the tab as starting before anything waits, so that a second press finds it so, and draws the icon around it. */
export async function whileStartingOn<Result>(tabId: number, start: () => Promise<Result>): Promise<Result> {
  setStartingOnTab(tabId, true)
  try {
    await syncPresentation()
    return await start()
  } finally {
    setStartingOnTab(tabId, false)
    await syncPresentation()
  }
}

/**
 * One call starts at a time: the page that starts asks for "the call", and would record the one that was clicked last.
 * A start without a call marks the application's own tab.
 */
export const isCallStarting = () => [...startingTabIds()].some((tabId) => !isAppTabConnected(tabId))
