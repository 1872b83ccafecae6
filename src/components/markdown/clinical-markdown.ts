import type { Options } from 'react-markdown'
import remarkBreaks from 'remark-breaks'
import remarkGfm from 'remark-gfm'
import { withClinicalSigns, type ParseMarkdown, type TextKind } from './clinical-signs'
import { readOnce } from './read-once'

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

const matches = (kind: RegExp, sign: number | null) =>
  sign !== null && sign >= 0 && kind.test(String.fromCodePoint(sign))

/** Where words have blanks between them, nobody emphasises the middle of one. */
const LETTER_OR_FIGURE =
  /(?![\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}\p{Script=Thai}\p{Script=Lao}\p{Script=Khmer}\p{Script=Myanmar}])[\p{L}\d]/u

/** "3*4*5 cm" is a size, "µg/kg*min" a rate, "5mg*2" a dose and "10**9" a power, with nothing emphasised. */
const timesSign = {
  name: 'timesSign',
  tokenize(this: { previous: number | null }, tokens: Tokens, isOne: Step, isNone: Step): Step {
    const { previous } = this
    let length = 0
    const isBetweenAmounts = (next: number | null) => {
      const kind = length > 1 ? /\d/ : LETTER_OR_FIGURE
      return matches(kind, previous) && matches(kind, next)
    }
    const readOn: Step = (sign) => {
      if (sign === ASTERISK) {
        tokens.consume(sign)
        length += 1
        return readOn
      }
      tokens.exit('data')
      return isBetweenAmounts(sign) ? isOne(sign) : isNone(sign)
    }
    return (sign) => {
      if (!matches(LETTER_OR_FIGURE, previous)) return isNone(sign)
      tokens.enter('data')
      return readOn(sign)
    }
  },
}
const ASTERISK = 42

/** Nobody writes pages: "<none>" is a finding, after which the lines go on. A footnote would leave its line. */
const NOT_IN_TEXTS = ['htmlFlow', 'gfmFootnoteDefinition']

/**
 * Clinicians indent lines to group them, not to quote program code, and "-----" parts two of them: it makes no heading
 * of the upper one. Nor do they define links. The box of "[x] smokes" would be missing from every copy.
 */
const NOT_IN_NOTES = [...NOT_IN_TEXTS, 'codeIndented', 'definition', 'setextUnderline', 'tasklistCheck']

function readAsClinicalText(this: Parser, kind: TextKind) {
  const data = this.data()
  const rules = {
    text: { [ASTERISK]: timesSign },
    disable: { null: kind.isNote ? NOT_IN_NOTES : NOT_IN_TEXTS },
  }
  data.micromarkExtensions = [...(data.micromarkExtensions ?? []), rules]
  if (!this.parser) return
  const parse = withClinicalSigns(this.parser, kind)
  this.parser = kind.isNote ? readOnce(parse) : parse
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

/** The same for an answer that says what was found, which is read piece by piece. */
export const FINDINGS_MARKDOWN: Options['remarkPlugins'] = [
  gfm,
  [readAsClinicalText, { isNote: false, hasFindings: true }],
]

/** For a copy of an answer, in which each line of the text stays one. */
export const COPIED_ANSWER_MARKDOWN: Options['remarkPlugins'] = [...ANSWER_MARKDOWN, remarkBreaks]
