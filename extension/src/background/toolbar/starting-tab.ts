import { setStartingOnTab } from '../app/reported-sessions'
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
