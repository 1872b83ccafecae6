/** How the address of a link begins. Whatever else stands in its place belongs to the text. */
export const LINK_ADDRESS = '(?:(?:https?|mailto|sandbox|tel):|[/#])'

const TITLE = String.raw`(?:[ \t]+(?:"[^"\n]*"|'[^'\n]*'|\([^)\n]*\)))?`

/**
 * "[guide]: https://example.org" as a line of its own gives a link its address. "[Allergies]: penicillin" is a finding,
 * though markdown would take that for an address, too, and show nothing. Nor does "[1]: https://example.org, page 3"
 * define anything: it is a line of text.
 */
export const LINK_DEFINITION = String.raw`^ {0,3}\[(?!\^)([^\]\n]+)\]:\s*<?${LINK_ADDRESS}\S*${TITLE}[ \t]*$`
