/** How the address of a link begins. Whatever else stands in its place belongs to the text. */
export const LINK_ADDRESS = '(?:(?:https?|mailto|sandbox|tel):|[/#])'

/**
 * "[guide]: https://example.org" at the start of a line gives a link its address. "[Allergies]: penicillin" is a
 * finding, though markdown would take that for an address, too, and show nothing.
 */
export const LINK_DEFINITION = String.raw`^ {0,3}\[(?!\^)([^\]\n]+)\]:\s*<?${LINK_ADDRESS}`
