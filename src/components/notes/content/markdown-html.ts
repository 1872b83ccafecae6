import type { Components } from 'react-markdown'
import { NOTE_MARKDOWN } from '@/components/markdown/clinical-markdown'
import { markdownToHtml } from '@/components/markdown/markdown-html'
import { escapeHtml } from '@/utils/markup/escape-html'

const ELEMENTS: Components = {
  // Below the name of the section.
  h1: 'h4',
  h2: 'h4',
  h3: 'h4',
  // A note must not make the program that it is pasted into call other servers.
  img: ({ alt }) => alt,
}

/** The text of a section for other programs. */
export const renderMarkdownToHtml = (text: string) =>
  markdownToHtml(text, { remarkPlugins: NOTE_MARKDOWN, components: ELEMENTS })

export const renderSectionsToHtml = (sections: readonly { name: string; content: string }[]) =>
  sections.map(({ name, content }) => `<h3>${escapeHtml(name)}</h3>${renderMarkdownToHtml(content)}`).join('')
