import { VISIT_STOP_REASON, type VisitStopReason } from '@/services/visits'
import { askOtherDeviceToSave, type WhatFollows } from './other-devices/ask-other-device-to-save'
import { askOtherTabsToSave } from './other-windows/ask-other-tabs-to-save'

/** Before a session goes on, ends or gives way to another here: what only others know of it is saved first. */
export async function askOthersToSave(visitId: number, next: WhatFollows) {
  await askOtherTabsToSave(visitId)
  await askOtherDeviceToSave(visitId, next)
}

/** A session that ends for the next patient waits no longer for a device that is gone than one that goes on. */
export const askOthersForEnd = (visitId: number, stopReason?: VisitStopReason) =>
  askOthersToSave(visitId, stopReason === VISIT_STOP_REASON.Replaced ? 'goesOn' : 'ends')
