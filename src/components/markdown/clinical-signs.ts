import { LINK_ADDRESS, LINK_DEFINITION } from '@/utils/link-definition'
import { TAB_IN_HTML } from '@/utils/tab-in-html'

/**
 * Signs at the start of a line that mean something to clinicians before they mean something to markdown: "+ Murphy
 * sign" and "- rebound" are findings, "> 38 °C" is a comparison, "# 2 pillows" a number, "# NOF" a fracture, and "3."
 * the third of its list.
 */

interface MarkdownNode {
  type: string
  value?: string
  children?: MarkdownNode[]
  ordered?: boolean | null
  start?: number | null
  /** Of each column of a table. */
  align?: unknown[]
  url?: string
  position?: { start: { offset?: number }; end: { offset?: number } }
  data?: object
}

export type ParseMarkdown = (text: string, file: never) => MarkdownNode

interface TextKind {
  /** Typed by a clinician, line by line. Otherwise the assistant wrote it. */
  isNote: boolean
}

/** Stands before such a sign while markdown is read. No text holds it: it is no character. */
const GUARD = '\uFDD0'

const ITEM_STARTS = /^(?:[ \t]|[-*][ \t]|\d{1,9}[.)][ \t])*/
/** "- + Murphy sign": an item holds a finding, for nobody begins two lists at once. "- - -" is a line across the page. */
const FINDING_IN_ITEM = /^([ \t]*(?:[-*]|\d{1,9}[.)])[ \t]+)[-+][ \t]+[^\s*-]/
const COMPARISON = /^>(?:=|[\s=~]*[-+−]?[.,]?\d)/
/** What somebody said begins with a capital: "> ULN", "> baseline" and "> R" compare. */
const SAID = /^>\s*["“'‘*_]*(?:\p{Lu}[\p{Ll}'’]|[AI]\s)/u
const AMOUNT = /^#[ \t]+\d/
/** "# Plan" or "# ASSESSMENT", where "# NOF", "# L wrist" and "# ribs" are fractures. */
const TITLE = /^#\s+["“*_]*(?:\p{Lu}\p{Ll}|\p{Lu}{5}|\p{Lo})/u
/** The few headings that are as short as the name of a bone. */
const SHORT_TITLE =
  /^#\s+["“*_]*(?:A[&/]P|CC|DDX|DX|EXAM|FHX|HPC|HPI|HX|LABS|MEDS|MSE|O\/E|PE|PLAN|PMHX?|PSHX?|ROS|RX|SHX|TX)\b/i
/** "# 2. plan" or "# 2 Assessment", where "# 2 pillows" counts them. */
const NUMBERED_HEADING = /^#[ \t]+\d+(?:[.)]|[ \t]+[\p{Lu}\p{Lo}])/u
const DEFINITION = /^\[[^\]]+\]:/
const DEFINITION_OF_LINK = new RegExp(LINK_DEFINITION, 'i')
const ADDRESS = new RegExp(`^${LINK_ADDRESS}`, 'i')
const QUOTATION_OR_ITEM = /^[ \t]*(?:>|[-*][ \t]|\d{1,9}[.)][ \t])/

/** Puts a guard before the signs that markdown would take for its own. */
function guardSigns(text: string, { isNote }: TextKind): string {
  const lines = text.split('\n')
  const areFindings = hasFindings(lines, isNote)
  let isQuoting = false

  const isSign = (rest: string, line: string) =>
    isNote ? isSignInNote(rest, isQuoting) : isSignInAnswer(rest, line, { areFindings, isQuoting })
  const guarded = lines.map((line) => {
    const indent = line.length - line.trimStart().length
    const isNegative = areFindings && /^-\s/.test(line.slice(indent))
    const inItem = FINDING_IN_ITEM.exec(line)?.[1]?.length
    const at = isNegative ? indent : (inItem ?? ITEM_STARTS.exec(line)?.[0].length ?? 0)
    const hasSign = isNegative || inItem !== undefined || isSign(line.slice(at), line)
    isQuoting = !hasSign && line[at] === '>'
    return hasSign ? `${line.slice(0, at)}${GUARD}${line.slice(at)}` : line
  })
  return (isNote ? guarded.flatMap(endWithLine) : guarded).join('\n')
}

/** Its lines stand for themselves. */
function isSignInNote(rest: string, isQuoting: boolean): boolean {
  if (rest.startsWith('>')) return COMPARISON.test(rest) || !(isQuoting || SAID.test(rest))
  return /^\+(?:\s|$)/.test(rest) || (/^#(?:\s|$)/.test(rest) && !TITLE.test(rest) && !SHORT_TITLE.test(rest))
}

/** The assistant quotes whole paragraphs. */
function isSignInAnswer(rest: string, line: string, context: { areFindings: boolean; isQuoting: boolean }) {
  if (/^\+(?:\s|$)/.test(rest)) return context.areFindings
  if (AMOUNT.test(rest)) return !NUMBERED_HEADING.test(rest)
  if (COMPARISON.test(rest)) return !context.isQuoting
  return DEFINITION.test(rest) && !DEFINITION_OF_LINK.test(line)
}

/** A minus is a finding only where a plus is one, too. Otherwise it starts the item of a list. */
function hasFindings(lines: readonly string[], isNote: boolean): boolean {
  const indentsOf = (sign: RegExp) => lines.flatMap((line) => sign.exec(line)?.[1]?.length ?? [])
  const positive = indentsOf(/^(\s*)\+(?:\s|$)/)
  if (isNote) return positive.length > 0
  // The assistant also begins items with a plus: those below others, or all of a list.
  const negative = indentsOf(/^(\s*)-\s/)
  return positive.some((indent) => negative.includes(indent))
}

/** What was said in a note ends with its line: the next one is no part of a quotation, item or table. */
function endWithLine(line: string, index: number, lines: readonly string[]): string[] {
  const previous = lines[index - 1] ?? ''
  const isPartOfItem = /^\s|^$/.test(line) || QUOTATION_OR_ITEM.test(line)
  const isBelowTable = /^[ \t]*\|/.test(previous) && !line.includes('|')
  return isBelowTable || (QUOTATION_OR_ITEM.test(previous) && !isPartOfItem) ? ['', line] : [line]
}

const LINE_STARTS = /^(?:[ \t>|]|#{1,6}(?=[ \t])|[-*+](?=[ \t])|\d{1,9}\.(?=[ \t]))+/
const LINK = /!?\[([^\]\n]*)\]\([^)\n]*\)/g
const EMPHASIS = /\*\*|__|~~|`|(?<![\p{L}\p{N}])[*_](?=\S)|(?<=\S)[*_](?![\p{L}\p{N}])/gu

/** A line of an answer as it reads without its markdown. */
export const plainLine = (line: string) =>
  guardSigns(line, { isNote: false })
    .replace(LINE_STARTS, '')
    .replace(LINK, '$1')
    .replace(EMPHASIS, '')
    .replaceAll(GUARD, '')
    .replace(/\s+/g, ' ')
    .trim()

export const withClinicalSigns =
  (parse: ParseMarkdown, kind: TextKind): ParseMarkdown =>
  (text, file) => {
    const guarded = guardSigns(text, kind)
    return asTyped(parse(guarded, file), guarded, kind)
  }

function asTyped(node: MarkdownNode, source: string, kind: TextKind): MarkdownNode {
  if (node.value !== undefined) node.value = node.value.replaceAll(GUARD, '')
  if (node.ordered) keepNumbers(node, source)
  if (node.align) keepCells(node)
  node.children = node.children
    ?.map((child) => (kind.isNote ? withoutFalseLink(child, source) : child))
    .flatMap(withLinesOfSigns)
  for (const child of node.children ?? []) asTyped(child, source, kind)
  return node
}

/** "BP [sitting](120/80)" leads nowhere, and would hide the value. */
const withoutFalseLink = (node: MarkdownNode, source: string): MarkdownNode =>
  node.type === 'link' && !ADDRESS.test(node.url ?? '')
    ? { type: 'text', value: source.slice(node.position?.start.offset, node.position?.end.offset) }
    : node

/** Markdown drops what stands below no heading. */
function keepCells(table: MarkdownNode) {
  const { align = [], children = [] } = table
  const width = Math.max(...children.map(({ children: cells = [] }) => cells.length))
  table.align = Array.from({ length: width }, (_, column) => align[column] ?? null)
}

/** Signs stand below each other, as they were written. Cells of tables have their lines by "<br>". */
function withLinesOfSigns(node: MarkdownNode): MarkdownNode[] {
  const { type, value = '' } = node
  if (type === 'html' && /^<br\s*\/?>$/i.test(value)) return [{ type: 'break' }]
  if (type !== 'text') return [node]
  return value
    .split(new RegExp(`\\n(?=${GUARD})`))
    .flatMap((line, index) => [
      ...(index > 0 ? [{ type: 'break' }] : []),
      { ...node, value: line.replaceAll('\t', TAB_IN_HTML) },
    ])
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
