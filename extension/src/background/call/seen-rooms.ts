import type { CallRoom } from './call-room'

/** The rooms that tabs are in. A worker that was stopped learns them anew from the tabs: they are stored nowhere. */
export const seenRooms = new Map<number, CallRoom>()
