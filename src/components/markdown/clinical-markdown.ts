import type { Options } from 'react-markdown'
import remarkBreaks from 'remark-breaks'
import remarkGfm from 'remark-gfm'
import { withClinicalSigns, type ParseMarkdown } from './clinical-signs'

interface Parser {
  parser?: ParseMarkdown
  data: () => { settings?: object; micromarkExtensions?: object[] }
}

type Step = (sign: number | null) => Step | undefined
interface Tokens {
  enter: (type: 'data') => void
  consume: (sign: number | null) => void
  exit: (type: 'data') => void
}

const isDigit = (sign: number | null) => sign !== null && /\d/.test(String.fromCodePoint(Math.max(sign, 0)))

/** "3*4*5 cm" is a size, with nothing emphasised. */
const timesSign = {
  name: 'timesSign',
  tokenize(this: { previous: number | null }, tokens: Tokens, isOne: Step, isNone: Step): Step {
    const isAfterDigit = isDigit(this.previous)
    return (sign) => {
      if (!isAfterDigit) return isNone(sign)
      tokens.enter('data')
      tokens.consume(sign)
      tokens.exit('data')
      return (next) => (isDigit(next) ? isOne(next) : isNone(next))
    }
  },
}
const ASTERISK = 42

/**
 * Clinicians indent lines to group them, not to quote program code, and "-----" parts two of them: it makes no heading
 * of the upper one. Nor do they define links.
 */
const NOT_IN_NOTES = { null: ['codeIndented', 'definition', 'setextUnderline'] }

function readAsClinicalText(this: Parser, { isNote }: { isNote: boolean }) {
  const data = this.data()
  const rules = { text: { [ASTERISK]: timesSign }, ...(isNote && { disable: NOT_IN_NOTES }) }
  data.micromarkExtensions = [...(data.micromarkExtensions ?? []), rules]
  if (this.parser) this.parser = withClinicalSigns(this.parser, { isNote })
}

// "5~10 mg, later 10~20 mg" are doses, with nothing struck out.
const gfm: NonNullable<Options['remarkPlugins']>[number] = [remarkGfm, { singleTilde: false }]

/** How the text of a section is read wherever it is shown or copied. A line of the text stays a line. */
export const NOTE_MARKDOWN: Options['remarkPlugins'] = [
  gfm,
  remarkBreaks,
  [readAsClinicalText, { isNote: true }],
]

/** How an answer of the assistant is read, who writes more markdown than clinicians do. */
export const ANSWER_MARKDOWN: Options['remarkPlugins'] = [gfm, [readAsClinicalText, { isNote: false }]]
