import { parseHtml } from './parse-html'

/**
 * What is selected on the page, with the lists that it is cut from. The browser's own plain text has neither the numbers
 * of lists nor lines through words: "1998. Appendectomy" loses its year, and a dose that was struck out counts again.
 */
export function selectedHtml(): string {
  const selection = getSelection()
  if (!selection || selection.isCollapsed) return ''
  const range = selection.getRangeAt(0)
  const part = parseHtml('')
  part.append(range.cloneContents())
  for (const button of part.querySelectorAll('button')) button.remove()
  // A threefold click selects up to the start of the next item.
  for (const item of part.querySelectorAll('li')) if (!item.textContent?.trim()) item.remove()

  const around = elementAt(range.commonAncestorContainer)
  if (around?.matches('ol, ul')) {
    const list = part.ownerDocument.createElement(around.localName)
    list.append(...part.childNodes)
    part.append(list)
  }
  const lists = part.querySelectorAll('ol')
  for (const [index, item] of cutItems(range, around).entries()) {
    lists[index]?.setAttribute('start', String(numberOf(item)))
  }
  return part.innerHTML
}

const elementAt = (node: Node) => (node instanceof Element ? node : node.parentElement)

/** The numbered items in which the selection begins, from the outermost. Those before them are not selected. */
function cutItems(range: Range, around: Element | null): Element[] {
  const items: Element[] = []
  let item = elementAt(range.startContainer)?.closest('ol > li')
  while (item && item !== around && around?.contains(item)) {
    items.unshift(item)
    item = item.parentElement?.closest('ol > li')
  }
  return items
}

function numberOf(item: Element): number {
  const own = item.getAttribute('value')
  if (own !== null) return Number(own)
  const before = item.previousElementSibling
  return before ? numberOf(before) + 1 : Number(item.parentElement?.getAttribute('start') ?? 1)
}
