const PIECE = /.{1,2000}(?:\s|$)|.{1,2000}/gsu

/**
 * For elements that hold each piece as a text of its own. Of one long text without breaks browsers lay out each line
 * anew up to its end: a crafted file of Arabic letters stopped the page for a minute.
 */
export const piecesOf = (text: string): string[] => text.match(PIECE) ?? []
