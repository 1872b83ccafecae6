/**
 * Signs at the start of a line that mean something to clinicians before they mean something to markdown: "+ Murphy
 * sign" and "- rebound" are findings, "> 38 °C" is a comparison, "# 2 pillows" a number, and "3." the third of its list.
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
const SIGNS = new RegExp(String.raw`${ITEM_STARTS}(?=\+\s|#[ \t]+\d|${COMPARISON})`, 'gm')
const POSITIVE = /^\s*\+\s/m
const NEGATIVE = /^[ \t]*(?=-\s)/gm
/** A line without a mark of its own, below one of a list or quotation. */
const NEXT_LINE = /^([ \t]*(?:>|[-*][ \t]|\d{1,9}[.)][ \t]).*\n)(?=\S)(?!>|[-*][ \t]|\d{1,9}[.)][ \t])/gm

/**
 * A minus is a finding only where a plus is one, too. Otherwise it starts the item of a list. What was said ends with
 * its line: the next one is no part of a quotation or item.
 */
function guardSigns(text: string): string {
  const findings = POSITIVE.test(text) ? text.replaceAll(NEGATIVE, `$&${GUARD}`) : text
  return findings.replaceAll(SIGNS, `$&${GUARD}`).replaceAll(NEXT_LINE, '$1\n')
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
