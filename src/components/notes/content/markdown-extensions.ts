import type { Options } from 'react-markdown'
import remarkBreaks from 'remark-breaks'
import remarkGfm from 'remark-gfm'

interface Parser {
  data: () => { settings?: object; micromarkExtensions?: object[] }
}

/** Clinicians indent lines to group them, not to quote program code. */
function withoutIndentedCode(this: Parser) {
  const data = this.data()
  data.micromarkExtensions = [...(data.micromarkExtensions ?? []), { disable: { null: ['codeIndented'] } }]
}

/** How the text of a section is read wherever it is shown or copied. A line of the text stays a line. */
export const NOTE_MARKDOWN_EXTENSIONS: Options['remarkPlugins'] = [
  remarkGfm,
  remarkBreaks,
  withoutIndentedCode,
]
