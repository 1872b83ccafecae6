export const SCHEDULE_POPOVER_WIDTH = 508
export const SCHEDULE_POPOVER_OFFSET = 8
export const SCHEDULE_POPOVER_COLLISION_PADDING = { top: 16, right: 16, bottom: 112, left: 16 }

const ROOM_NEEDED = SCHEDULE_POPOVER_WIDTH + SCHEDULE_POPOVER_OFFSET + SCHEDULE_POPOVER_COLLISION_PADDING.left

/** Beside the picked slot, on whichever side there is room; else below it. */
export const getSchedulePopoverPlacement = (
  slot: Pick<DOMRect, 'left' | 'right'>,
  viewportWidth: number,
): 'right' | 'bottom' =>
  viewportWidth - slot.right >= ROOM_NEEDED || slot.left >= ROOM_NEEDED ? 'right' : 'bottom'
