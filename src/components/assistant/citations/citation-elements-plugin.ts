import { CITATION_CLOSE, CITATION_OPEN } from '@/services/assistant'
import { isTreeParent, type TreeNode, type TreeParent } from '../markdown/markdown-tree'

const CITATION = new RegExp(`${CITATION_OPEN}([\\d,]+)${CITATION_CLOSE}`, 'g')

/** Gives each citation of an answer its element, a `sup` with `dataCitation`; code shows none. */
export const citationElementsPlugin = () => (root: object) => {
  if (isTreeParent(root)) placeCitations(root, false)
}

function placeCitations(parent: TreeParent, isCode: boolean) {
  parent.children = parent.children.flatMap((node) => {
    if (node.type === 'element') {
      placeCitations(node, isCode || node.tagName === 'code' || node.tagName === 'pre')
    }
    if (node.type !== 'text') return [node]
    return isCode ? [{ ...node, value: node.value.replace(CITATION, '') }] : splitAtCitations(node.value)
  })
}

/** Splitting by a pattern with one group gives: text, indices, text, indices, … */
const splitAtCitations = (text: string): TreeNode[] =>
  text.split(CITATION).flatMap((part, index): TreeNode[] => {
    if (index % 2 === 1) {
      return [{ type: 'element', tagName: 'sup', properties: { dataCitation: part }, children: [] }]
    }
    return part ? [{ type: 'text', value: part }] : []
  })
