import type { ExtraProps } from 'react-markdown'

/** The tree of a text between being read and being drawn. */
export type TreeElement = NonNullable<ExtraProps['node']>
export type TreeNode = TreeElement['children'][number]

/** The root of a tree, or an element. */
export interface TreeParent {
  children: TreeNode[]
}
export const isTreeParent = (node: object): node is TreeParent => 'children' in node

export function nodeText(node: TreeNode): string {
  if (node.type === 'text') return node.value
  return node.type === 'element' ? node.children.map(nodeText).join('') : ''
}

/** The first one below, in the order of the text. */
export function findFirstElement(node: TreeElement, tagName: string): TreeElement | undefined {
  for (const child of node.children) {
    if (child.type !== 'element') continue
    const found = child.tagName === tagName ? child : findFirstElement(child, tagName)
    if (found) return found
  }
  return undefined
}

/** Of the first row; a table without rows has none. */
export function tableColumnCount(table: TreeElement): number {
  const cells = findFirstElement(table, 'tr')?.children ?? []
  return cells.filter(({ type }) => type === 'element').length
}

const LANGUAGE_PREFIX = 'language-'

/** What a block of code holds, and what it says of itself: mostly its language. */
export function codeBlockContent(pre: TreeElement): { text: string; language: string | undefined } {
  const code = findFirstElement(pre, 'code')
  const names = code?.properties['className']
  const name = Array.isArray(names)
    ? names.map(String).find((name) => name.startsWith(LANGUAGE_PREFIX))
    : undefined
  const language = name && [name.slice(LANGUAGE_PREFIX.length), code?.data?.meta].filter(Boolean).join(' ')
  return { text: nodeText(code ?? pre).replace(/\n$/, ''), language }
}
