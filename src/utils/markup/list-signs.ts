import { beginningOf } from './flatten-html'

/** Writes bullets and numbers into the text, for places without lists. "1998. Appendectomy" would else lose its year. */
export function writeListSigns(text: Element) {
  for (const list of text.querySelectorAll<HTMLElement>('ol, ul')) {
    if (list.style.listStyleType === 'none') continue
    let number = Number(list.getAttribute('start') ?? 1)
    for (const item of list.children) {
      // The editor puts the text of an item into a paragraph.
      const first = beginningOf(item)
      const line = first instanceof HTMLParagraphElement ? first : item
      line.prepend(list.localName === 'ol' ? `${number}. ` : '- ')
      number += 1
    }
  }
}
