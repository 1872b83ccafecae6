/** What floats above every signed-in page, the later ones over the earlier ones. */
export const GlobalPieces = () => null
