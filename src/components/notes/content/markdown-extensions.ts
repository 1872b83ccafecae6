import type { Options } from 'react-markdown'
import remarkBreaks from 'remark-breaks'
import remarkGfm from 'remark-gfm'

interface Parser {
  data: () => { settings?: object; micromarkExtensions?: object[] }
}

/**
 * Clinicians indent lines to group them, not to quote program code. And "[Allergies]: penicillin" is a finding: as
 * the definition of a link it would not show.
 */
function readAsClinicalText(this: Parser) {
  const data = this.data()
  const disable = { null: ['codeIndented', 'definition'] }
  data.micromarkExtensions = [...(data.micromarkExtensions ?? []), { disable }]
}

/** How the text of a section is read wherever it is shown or copied. A line of the text stays a line. */
export const NOTE_MARKDOWN_EXTENSIONS: Options['remarkPlugins'] = [
  [remarkGfm, { singleTilde: false }], // "5~10 mg, later 10~20 mg" are doses, with nothing struck out
  remarkBreaks,
  readAsClinicalText,
]
