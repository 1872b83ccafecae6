import { askOtherDeviceToSave, type WhatFollows } from './other-devices/ask-other-device-to-save'
import { askOtherTabsToSave } from './other-windows/ask-other-tabs-to-save'

/** Before a session goes on, ends or gives way to another here: what only others know of it is saved first. */
export async function askOthersToSave(visitId: number, next: WhatFollows) {
  await askOtherTabsToSave(visitId)
  await askOtherDeviceToSave(visitId, next)
}
