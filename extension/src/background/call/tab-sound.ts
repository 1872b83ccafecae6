// Which tabs are heard. The browser also says it of a tab whose sound a page records, two seconds late.
import { readTab } from '../tabs'

/** Since when, in milliseconds. Nothing is known of a tab that was never heard. */
const silentSince = new Map<number, number>()

export const isTabHeard = async (tabId: number) => (await readTab(tabId))?.audible === true

export function tabSoundChanged(tabId: number, isHeard: boolean): void {
  if (isHeard) silentSince.delete(tabId)
  else silentSince.set(tabId, Date.now())
}

/** For the call that is recorded when the worker starts anew: it has forgotten that somebody spoke there. */
export function assumeTabWasHeard(tabId: number): void {
  if (!silentSince.has(tabId)) silentSince.set(tabId, Date.now())
}

export const forgetTabSound = (tabId: number) => silentSince.delete(tabId)

/** Of a tab that is not heard now. Without end when nobody ever spoke there. */
export const silenceOf = (tabId: number) => Date.now() - (silentSince.get(tabId) ?? -Infinity)
