import { beginningOf } from './flatten-html'
import { keepColumns } from './white-space'

const INDENT = keepColumns('    ')

/**
 * Writes bullets and numbers into the text, for places without lists. "1998. Appendectomy" would else lose its year. And
 * the drugs below "Stopped:" stand further in than the next one, which is taken.
 */
export function writeListSigns(text: Element) {
  for (const list of text.querySelectorAll<HTMLElement>('ol, ul')) {
    if (list.style.listStyleType === 'none') continue
    const indent = INDENT.repeat(levelOf(list))
    let number = Number(list.getAttribute('start') ?? 1)
    for (const item of list.children) {
      // The editor puts the text of an item into a paragraph.
      const first = beginningOf(item)
      const line = first instanceof HTMLParagraphElement ? first : item
      line.prepend(indent, list.localName === 'ol' ? `${number}. ` : '- ')
      number += 1
    }
  }
}

function levelOf(list: Element): number {
  const outer = list.parentElement?.closest('ol, ul')
  return outer ? levelOf(outer) + 1 : 0
}
