import type { Editor } from '@tiptap/react'

const LINK_PROTOCOLS = ['http:', 'https:', 'mailto:', 'tel:']

/** Whether a text may become the address of a link: never one that runs code. */
export function isLinkAddress(text: string): boolean {
  return URL.canParse(text) && LINK_PROTOCOLS.includes(new URL(text).protocol)
}

/**
 * Points the whole link at the cursor, or the selection, to an address; the empty text removes the link.
 * A refused address changes nothing and gives false.
 */
export function setLinkAddress(editor: Editor, address: string): boolean {
  const link = editor.chain().focus().extendMarkRange('link')
  if (address === '') return link.unsetLink().run()
  if (!isLinkAddress(address)) return false
  if (editor.state.selection.empty && !editor.isActive('link')) {
    const marks = [{ type: 'link', attrs: { href: address } }]
    return editor.chain().focus().insertContent({ type: 'text', text: address, marks }).run()
  }
  return link.setLink({ href: address }).run()
}
