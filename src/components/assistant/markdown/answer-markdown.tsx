import { memo } from 'react'
import Markdown, { type Options } from 'react-markdown'
import { cn } from 'tailwind-variants'
import { ANSWER_MARKDOWN, FINDINGS_MARKDOWN } from '@/components/markdown/clinical-markdown'
import { answerHasFindings } from '@/components/markdown/clinical-signs'
import { isSameList } from '@/utils/same-list'
import { citationElementsPlugin } from '../citations/citation-elements-plugin'
import { useSettledValue } from '../run/use-settled-value'
import { ANSWER_MARKDOWN_COMPONENTS } from './answer-elements'
import { answerUrlTransform } from './answer-links'
import { pagesOfBlocks, splitMarkdown } from './markdown-blocks'
import { streamingCaretPlugin } from './streaming-caret'

const WRITTEN: Options['rehypePlugins'] = [citationElementsPlugin]
const BEING_WRITTEN: Options['rehypePlugins'] = [citationElementsPlugin, streamingCaretPlugin]

interface AnswerMarkdownProps {
  /** With its citations resolved. */
  text: string
  /** Whether the answer says what was found, in this text or another: "- rebound" is a finding because of "+ Murphy sign". */
  hasFindings?: boolean
  /** A caret follows the last word. */
  isBeingWritten?: boolean
  /** The answer failed on the way. */
  isPartial?: boolean
  className?: string
}

export function AnswerMarkdown({
  text,
  hasFindings = answerHasFindings(text),
  isBeingWritten = false,
  isPartial = false,
  className,
}: AnswerMarkdownProps) {
  const pages = pagesOfBlocks(splitMarkdown(text))
  return (
    <div
      data-slot="answer-markdown"
      className={cn(
        'space-y-3 text-base leading-6 wrap-anywhere',
        isPartial && 'text-base-foreground-muted',
        className,
      )}
    >
      {pages.map((blocks, index) => {
        const isLast = index === pages.length - 1
        return (
          <MarkdownPage
            key={index}
            blocks={blocks}
            hasFindings={hasFindings}
            isLast={isLast}
            hasCaret={isBeingWritten && isLast}
          />
        )
      })}
    </div>
  )
}

interface MarkdownPageProps {
  blocks: readonly string[]
  hasFindings: boolean
  isLast: boolean
  hasCaret: boolean
}

/** Remembered, so that of a growing answer only the end is looked at. */
const MarkdownPage = memo(
  ({ blocks, isLast, ...page }: MarkdownPageProps) => (
    <div className={cn('space-y-3', !isLast && 'skip-unseen')}>
      {blocks.map((block, index) => (
        <MarkdownBlock
          key={index}
          text={block}
          hasFindings={page.hasFindings}
          hasCaret={page.hasCaret && index === blocks.length - 1}
        />
      ))}
    </div>
  ),
  (shown, next) =>
    shown.isLast === next.isLast &&
    shown.hasFindings === next.hasFindings &&
    shown.hasCaret === next.hasCaret &&
    isSameList(shown.blocks, next.blocks),
)

interface MarkdownBlockProps {
  text: string
  hasFindings: boolean
  hasCaret: boolean
}

const MarkdownBlock = memo(({ text, hasFindings, hasCaret }: MarkdownBlockProps) => {
  const shown = useSettledValue(text, hasCaret ? holdMs(text) : 0)
  return (
    <Markdown
      remarkPlugins={hasFindings ? FINDINGS_MARKDOWN : ANSWER_MARKDOWN}
      rehypePlugins={hasCaret ? BEING_WRITTEN : WRITTEN}
      urlTransform={answerUrlTransform}
      components={ANSWER_MARKDOWN_COMPONENTS}
    >
      {shown}
    </Markdown>
  )
})

const DRAWN_WITHIN_A_FRAME = 2_000
const LETTERS_A_MS = 40

/** A list or table is read anew as a whole when it grows. A long one grows in steps, so that the page can do more than that. */
const holdMs = ({ length }: string) => (length > DRAWN_WITHIN_A_FRAME ? length / LETTERS_A_MS : 0)
