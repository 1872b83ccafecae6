/** What the page has around a block of the note that is being edited. */

/** Endlessly far when nothing follows. */
export function nextBlockTop(block: Element | undefined, layer: Element): number {
  for (let at = block; at && at !== layer && at.parentElement !== layer; at = at.parentElement ?? undefined) {
    for (let next = at.nextElementSibling; next; next = next.nextElementSibling) {
      const { top, height } = next.getBoundingClientRect()
      if (height > 0) return top
    }
  }
  return Infinity
}

export function visibleTop(element: Element): number {
  const scrolling = scrollParentOf(element)
  return scrolling ? scrolling.getBoundingClientRect().top : 0
}

function scrollParentOf(element: Element): Element | undefined {
  for (let at = element.parentElement; at; at = at.parentElement) {
    if (/auto|scroll/.test(getComputedStyle(at).overflowY)) return at
  }
  return undefined
}

/** 0 when the browser only says "normal". */
export const lineHeightOf = (element: Element | undefined): number =>
  (element && Number.parseFloat(getComputedStyle(element).lineHeight)) || 0
