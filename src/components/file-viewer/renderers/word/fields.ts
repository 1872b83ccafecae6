import { all, isOn, make, numberOf, valueOf } from './xml'

interface Field {
  /** May hold what a form keeps beside its text. */
  start: Element
  code: string
  isCode: boolean
  isEmpty: boolean
}

/** Fields leave what they show: the stored result, or what was ticked and chosen in a form. */
export function writeFields(xml: Document): void {
  const open: Field[] = []
  const isWithinCode = () => open.some(({ isCode }) => isCode)
  for (const element of all(xml, 'r > :not(rPr)')) {
    const field = open.at(-1)
    if (element.localName === 'fldChar') {
      const kind = valueOf(element, 'fldCharType')
      if (kind === 'begin') open.push({ start: element, code: '', isCode: true, isEmpty: true })
      if (kind === 'separate' && field) field.isCode = false
      if (kind === 'end' && open.pop() && field && !isWithinCode()) {
        element.before(make(xml, 't', {}, ownTextOf(field)))
      }
      element.remove()
    } else if (element.localName === 'instrText') {
      if (field) field.code += element.textContent
      element.remove()
    } else if (isWithinCode()) element.remove()
    else for (const shown of open) shown.isEmpty = false
  }
  // All that follows would count as its code.
  if (open.length > 0) throw new Error('A field has no end')
  for (const start of all(xml, 'fldSimple')) {
    const code = valueOf(start, 'instr') ?? ''
    const text = ownTextOf({ start, code, isCode: false, isEmpty: !start.querySelector('r') })
    start.append(make(xml, 'r', {}, make(xml, 't', {}, text)))
  }
}

/** Drawn by the program that wrote the file, which stores no text for them. */
const DRAWN = /^\s*(EQ|SYMBOL|LISTNUM|AUTONUM\w*)\b/i
const BUTTON = /^\s*(?:MACROBUTTON|GOTOBUTTON)\s+\S+\s+(.*)/is

function ownTextOf({ start, code, isEmpty }: Field): string {
  const box = start.querySelector('checkBox')
  if (box) return isOn(box.querySelector('checked') ?? box.querySelector('default')) ? '☒' : '☐'
  const list = start.querySelector('ddList')
  if (list) {
    const chosen = numberOf(list.querySelector('result') ?? list.querySelector('default')) ?? 0
    return valueOf(all(list, 'listEntry')[chosen]) ?? ''
  }
  if (!isEmpty) return ''
  if (DRAWN.test(code)) throw new Error('A field has no text')
  return BUTTON.exec(code)?.[1] ?? ''
}
