// The browser does not say where the text of a field stands, so its selection is measured on a hidden copy.

const COPIED_STYLES = [
  'box-sizing',
  'padding-top',
  'padding-right',
  'padding-bottom',
  'padding-left',
  'border-top-width',
  'border-right-width',
  'border-bottom-width',
  'border-left-width',
  'border-style',
  'font-family',
  'font-size',
  'font-style',
  'font-weight',
  'letter-spacing',
  'line-height',
  'tab-size',
  'text-indent',
  'text-transform',
  'word-spacing',
]

/** In the window, line by line. */
export function selectionRectangles(field: HTMLTextAreaElement): DOMRect[] {
  const { value, selectionStart, selectionEnd, scrollTop } = field
  if (selectionStart === selectionEnd) return []
  const selected = document.createElement('span')
  selected.textContent = value.slice(selectionStart, selectionEnd)
  const mirror = document.createElement('div')
  mirror.append(value.slice(0, selectionStart), selected, value.slice(selectionEnd))
  copyLook(field, mirror)
  document.body.append(mirror)
  mirror.scrollTop = scrollTop
  const rectangles = [...selected.getClientRects()].filter(({ width, height }) => width && height)
  mirror.remove()
  return rectangles
}

function copyLook(field: HTMLElement, mirror: HTMLElement) {
  const look = getComputedStyle(field)
  for (const name of COPIED_STYLES) mirror.style.setProperty(name, look.getPropertyValue(name))
  const { top, left, width, height } = field.getBoundingClientRect()
  Object.assign(mirror.style, {
    position: 'fixed',
    top: `${top}px`,
    left: `${left}px`,
    width: `${width}px`,
    height: `${height}px`,
    overflow: 'hidden',
    visibility: 'hidden',
    whiteSpace: 'pre-wrap',
    overflowWrap: 'break-word',
  })
}
