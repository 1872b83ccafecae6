import { memo } from 'react'
import Markdown, { type Options } from 'react-markdown'
import remarkGfm from 'remark-gfm'
import { cn } from 'tailwind-variants'
import { citationElementsPlugin } from '../citations/citation-elements-plugin'
import { ANSWER_MARKDOWN_COMPONENTS } from './answer-elements'
import { answerUrlTransform } from './answer-links'
import { splitMarkdown } from './markdown-blocks'
import { streamingCaretPlugin } from './streaming-caret'

// "5~10 mg, later 10~20 mg" are doses, with nothing struck out.
const EXTENSIONS: Options['remarkPlugins'] = [[remarkGfm, { singleTilde: false }]]
const WRITTEN: Options['rehypePlugins'] = [citationElementsPlugin]
const BEING_WRITTEN: Options['rehypePlugins'] = [citationElementsPlugin, streamingCaretPlugin]

interface AnswerMarkdownProps {
  /** With its citations resolved. */
  text: string
  /** A caret follows the last word. */
  isBeingWritten?: boolean
  /** The answer failed on the way. */
  isPartial?: boolean
  className?: string
}

export function AnswerMarkdown({
  text,
  isBeingWritten = false,
  isPartial = false,
  className,
}: AnswerMarkdownProps) {
  const blocks = splitMarkdown(text)
  return (
    <div
      data-slot="answer-markdown"
      className={cn(
        'space-y-3 text-base leading-6 wrap-anywhere',
        isPartial && 'text-base-foreground-muted',
        className,
      )}
    >
      {blocks.map((block, index) => (
        <MarkdownBlock key={index} text={block} hasCaret={isBeingWritten && index === blocks.length - 1} />
      ))}
    </div>
  )
}

/** Remembered, so that of a growing answer only the end is drawn. */
const MarkdownBlock = memo(({ text, hasCaret }: { text: string; hasCaret: boolean }) => (
  <Markdown
    remarkPlugins={EXTENSIONS}
    rehypePlugins={hasCaret ? BEING_WRITTEN : WRITTEN}
    urlTransform={answerUrlTransform}
    components={ANSWER_MARKDOWN_COMPONENTS}
  >
    {text}
  </Markdown>
))
