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

/** All below with this name, in the order of the text. */
const elementsBelow = (node: TreeElement, tagName: string): TreeElement[] =>
  node.children.flatMap((child) => {
    if (child.type !== 'element') return []
    return child.tagName === tagName ? [child] : elementsBelow(child, tagName)
  })

/** What stands in the cells, row by row from the header on. */
export const tableTexts = (table: TreeElement): string[][] =>
  elementsBelow(table, 'tr').map(({ children }) =>
    children.filter(({ type }) => type === 'element').map(nodeText),
  )

const LANGUAGE_PREFIX = 'language-'

/** What a block of code holds, and what it says of itself: mostly its language. */
export function codeBlockContent(pre: TreeElement): { text: string; language: string | undefined } {
  const code = elementsBelow(pre, 'code')[0]
  const names = code?.properties['className']
  const name = Array.isArray(names)
    ? names.map(String).find((name) => name.startsWith(LANGUAGE_PREFIX))
    : undefined
  const language = name && [name.slice(LANGUAGE_PREFIX.length), code?.data?.meta].filter(Boolean).join(' ')
  return { text: nodeText(code ?? pre).replace(/\n$/, ''), language }
}
