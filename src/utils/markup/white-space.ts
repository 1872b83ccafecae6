/**
 * Formatted text shows a tab, or many blanks, as one blank. The empty cell of "Metformin⇥⇥500 mg" would be gone, and the
 * dose of the evening be one of the morning. These keep their width.
 */
const TAB = '\u2003'
const BLANK = '\u2002'

const keepBlanks = (blanks: string) => BLANK.repeat(blanks.length)

/** For formatted text. Two blanks are no column: many people type them after a full stop. */
export const keepColumns = (text: string) => text.replaceAll('\t', TAB).replaceAll(/ {3,}/g, keepBlanks)

export const keepIndent = (text: string) => text.replaceAll(/^ {2,}/gm, keepBlanks)

/** For text of which every line and blank is shown, as in `<pre>`. */
export function keepWhiteSpace(text: Text) {
  const lines = keepColumns(keepIndent(text.data)).split('\n')
  const nodes = lines.flatMap((line) => [text.ownerDocument.createElement('br'), line]).slice(1)
  text.replaceWith(...nodes.filter(Boolean))
}

export const blanksAsTyped = (text: string) => text.replaceAll(TAB, '\t').replaceAll(BLANK, ' ')
