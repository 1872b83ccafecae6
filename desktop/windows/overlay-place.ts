import type { Rectangle } from 'electron'

const TOAST_WIDTH = 440
const TOAST_MARGIN = 16
const DICTATE_SIZE = { width: 420, height: 88 }
const DICTATE_BOTTOM_MARGIN = 96

/** The top right corner, as high as the screen allows: it can't grow later, and lets clicks through below its cards. */
export const toastPlace = (workArea: Rectangle): Rectangle => ({
  width: TOAST_WIDTH,
  height: Math.max(1, workArea.height - 2 * TOAST_MARGIN),
  x: workArea.x + workArea.width - TOAST_WIDTH - TOAST_MARGIN,
  y: workArea.y + TOAST_MARGIN,
})

export const dictatePlace = (workArea: Rectangle): Rectangle => ({
  ...DICTATE_SIZE,
  x: Math.round(workArea.x + (workArea.width - DICTATE_SIZE.width) / 2),
  y: workArea.y + workArea.height - DICTATE_BOTTOM_MARGIN - DICTATE_SIZE.height,
})
