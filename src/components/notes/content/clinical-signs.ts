/**
 * Signs at the start of a line that mean something to clinicians before they mean something to markdown: "+ Murphy
 * sign" and "- rebound" are findings, "> 38 °C" is a comparison, and "3." is the third of its list.
 */

interface MarkdownNode {
  type: string
  value?: string
  children?: MarkdownNode[]
  ordered?: boolean | null
  start?: number | null
  position?: { start: { offset?: number } }
  data?: object
}

export type ParseMarkdown = (text: string, file: never) => MarkdownNode

/** Stands before such a sign while markdown is read. No text holds it: it is no character. */
const GUARD = '\uFDD0'

const ITEM_STARTS = String.raw`^(?:[ \t]|[-*][ \t]|\d{1,9}[.)][ \t])*`
const COMPARISON = String.raw`>[\s=~]*[-+−]?[.,]?\d`
const SIGNS = new RegExp(String.raw`${ITEM_STARTS}(?=\+\s|${COMPARISON})`, 'gm')
const POSITIVE = /^\s*\+\s/m
const NEGATIVE = /^[ \t]*(?=-\s)/gm

/** A minus is a finding only where a plus is one, too. Otherwise it starts the item of a list. */
function guardSigns(text: string): string {
  const findings = POSITIVE.test(text) ? text.replaceAll(NEGATIVE, `$&${GUARD}`) : text
  return findings.replaceAll(SIGNS, `$&${GUARD}`)
}

export const withClinicalSigns =
  (parse: ParseMarkdown): ParseMarkdown =>
  (text, file) => {
    const guarded = guardSigns(text)
    return asTyped(parse(guarded, file), guarded)
  }

function asTyped(node: MarkdownNode, source: string): MarkdownNode {
  if (node.value !== undefined) node.value = node.value.replaceAll(GUARD, '')
  if (node.ordered) keepNumbers(node, source)
  for (const child of node.children ?? []) asTyped(child, source)
  return node
}

/** Markdown counts on from the first number, whatever the others are. */
function keepNumbers({ start, children = [] }: MarkdownNode, source: string) {
  let next = start ?? 1
  for (const item of children) {
    const number = Number.parseInt(source.slice(item.position?.start.offset), 10)
    if (number !== next) item.data = { hProperties: { value: number } }
    next = number + 1
  }
}
