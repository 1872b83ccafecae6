/** Only when part of the block is out of sight, and then to the middle of what scrolls. */
export function scrollIntoViewCentered(block: Element) {
  const area = block.closest('[data-calendar-scroll-area]')
  if (!area) return
  // The names of the days lie over its top.
  const top = area.firstElementChild?.getBoundingClientRect().bottom ?? 0
  const { bottom } = area.getBoundingClientRect()
  const box = block.getBoundingClientRect()
  if (box.top >= top && box.bottom <= bottom) return
  area.scrollTop += (box.top + box.bottom) / 2 - (top + bottom) / 2
}
