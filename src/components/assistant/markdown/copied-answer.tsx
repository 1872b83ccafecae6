import type { Components } from 'react-markdown'
import { COPIED_ANSWER_MARKDOWN } from '@/components/markdown/clinical-markdown'
import { markdownToHtml } from '@/components/markdown/markdown-html'
import type { FormattedText } from '@/hooks/use-copy-to-clipboard'
import { linesOfHtml } from '@/utils/markup/html-lines'
import { parseHtml } from '@/utils/markup/parse-html'
import { ANSWER_MARKDOWN_COMPONENTS } from './answer-elements'

const ELEMENTS: Components = {
  a: ANSWER_MARKDOWN_COMPONENTS.a,
  img: ANSWER_MARKDOWN_COMPONENTS.img,
  // Programs drop the box, and with it what is done.
  input: ({ checked }) => (checked ? '[x]' : '[ ]'),
}

/** Empty lines part these. Letters come as quotations, or as they are to be sent. */
const BLOCKS = 'body > :not(blockquote), body > blockquote > *'

/** An answer for other programs. Records mostly take plain text, and would keep each "##" and "**". */
export function copiedAnswer(answer: string): FormattedText {
  const html = markdownToHtml(answer, { remarkPlugins: COPIED_ANSWER_MARKDOWN, components: ELEMENTS })
  const blocks = [...parseHtml(html).querySelectorAll(BLOCKS)].map((block) =>
    block.localName === 'pre' ? block.textContent?.trimEnd() : linesOfHtml(block.outerHTML),
  )
  return { html, text: blocks.filter(Boolean).join('\n\n') }
}
