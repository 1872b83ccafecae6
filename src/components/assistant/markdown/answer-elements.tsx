import type { ComponentProps } from 'react'
import type { Components } from 'react-markdown'
import { cn } from 'tailwind-variants'
import { numberRoom } from '@/components/markdown/number-room'
import { InlineCitation } from '../citations/inline-citation'
import { isDroppedLink } from './answer-links'
import { CodeBlock } from './code-block'
import { MarkdownTable } from './markdown-table'

/** The window that would open has no such place. */
const isInPage = (address: string) => address.startsWith('#')

function AnswerLink({ href, children }: ComponentProps<'a'>) {
  if (href !== undefined && (href === '' || isInPage(href) || isDroppedLink(href)))
    return <span>{children}</span>
  return (
    <a
      href={href}
      target="_blank"
      rel="noreferrer"
      className="rounded-xs text-brand-ring underline underline-offset-4 focus-ring"
    >
      {children}
    </a>
  )
}

/** How the parts of an answer look. */
export const ANSWER_MARKDOWN_COMPONENTS: Components = {
  a: AnswerLink,
  // An answer must not make the browser call other servers.
  img: ({ alt }) => <span>{alt}</span>,
  pre: CodeBlock,
  table: MarkdownTable,
  sup: ({ children, node }) => {
    const marker = node?.properties['dataCitation']
    return typeof marker === 'string' ? <InlineCitation marker={marker} /> : <sup>{children}</sup>
  },
  code: ({ children }) => (
    <code className="rounded-xs border border-base-border bg-base-background-muted px-1 font-mono text-[0.9em]">
      {children}
    </code>
  ),
  h1: ({ children }) => <h1 className="mt-6 text-2xl font-semibold first:mt-0">{children}</h1>,
  h2: ({ children }) => <h2 className="mt-6 text-xl font-semibold first:mt-0">{children}</h2>,
  h3: ({ children }) => <h3 className="mt-5 text-lg font-semibold first:mt-0">{children}</h3>,
  h4: ({ children }) => <h4 className="mt-4 text-base font-semibold first:mt-0">{children}</h4>,
  blockquote: ({ children }) => (
    <blockquote className="space-y-2 border-s-2 border-brand-ring ps-3 text-base-foreground-muted">
      {children}
    </blockquote>
  ),
  // Only lists of tasks have a class: their boxes stand in place of the dots.
  ul: ({ className, children }) => (
    <ul
      className={cn(
        'space-y-1 marker:text-base-foreground-muted',
        className ? 'list-none' : 'list-disc ps-5',
      )}
    >
      {children}
    </ul>
  ),
  ol: ({ start, children, node }) => (
    <ol
      start={start}
      className="list-decimal space-y-1 ps-6 marker:text-base-foreground-muted"
      style={numberRoom(node)}
    >
      {children}
    </ol>
  ),
  li: ({ value, children }) => (
    <li value={value} className="space-y-1">
      {children}
    </li>
  ),
  hr: () => <hr className="border-base-border" />,
}
