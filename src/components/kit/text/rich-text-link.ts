import type { Editor } from '@tiptap/react'

const LINK_PROTOCOLS = ['http:', 'https:', 'mailto:', 'tel:']

const MAIL_ADDRESS = /^[^\s:/@]+@[^\s:/@]+\.[^\s:/@]+$/
const BARE_HOST = /^[\p{L}\p{N}-]+(\.[\p{L}\p{N}-]+)+(:\d+)?([/?#]|$)/u

/** What was typed as the address of a link, made whole; nothing when a link may not lead there, as to code. */
export function toLinkAddress(text: string): string | undefined {
  if (MAIL_ADDRESS.test(text)) return `mailto:${text}`
  const address = BARE_HOST.test(text) ? `https://${text}` : text
  return URL.canParse(address) && LINK_PROTOCOLS.includes(new URL(address).protocol) ? address : undefined
}

/**
 * Points the whole link at the cursor, or the selection, to an address; the empty text removes the link.
 * A refused address changes nothing and gives false.
 */
export function setLinkAddress(editor: Editor, text: string): boolean {
  const link = editor.chain().focus().extendMarkRange('link')
  if (text === '') return link.unsetLink().run()
  const address = toLinkAddress(text)
  if (!address) return false
  if (editor.state.selection.empty && !editor.isActive('link')) {
    const marks = [{ type: 'link', attrs: { href: address } }]
    return editor.chain().focus().insertContent({ type: 'text', text, marks }).run()
  }
  return link.setLink({ href: address }).run()
}
