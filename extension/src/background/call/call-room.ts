import type { CallPlatform } from '@/services/browser-extension/types'

/**
 * The room that a tab is in, for the worker's memory alone. On its way into a call a tab passes through several forms
 * of address. Names in different forms cannot be compared, so each form has a place of its own.
 */
export interface CallRoom {
  platform: CallPlatform
  names: Readonly<Record<string, string>>
}

/** Only when it is certain: a call that is still on must not count as over. */
export const areDifferentRooms = (one: CallRoom, other: CallRoom) =>
  one.platform !== other.platform ||
  formsOfBoth(one, other).some((form) => one.names[form] !== other.names[form])

/** Only when it is certain, too. */
export const isSameRoom = (one: CallRoom, other: CallRoom) =>
  formsOfBoth(one, other).length > 0 && !areDifferentRooms(one, other)

const formsOfBoth = (one: CallRoom, other: CallRoom) =>
  Object.keys(one.names).filter((form) => form in other.names)
