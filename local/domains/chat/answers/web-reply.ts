import { LIBRARY } from '../../../scripts/library.ts'
import { newSource } from '../facts/fact.ts'
import { listed, refOf, type Answer } from './answer.ts'
import type { Question } from './question.ts'
import { findFacts } from './search.ts'

const MOST_FOUND = 3
const DOMAIN = 'library.example'

/** From outside the practice: every statement with the page on which it stands. */
export function webReply({ world, text, evidence }: Question, answer: Answer): string {
  const articles = LIBRARY.filter(({ isCurated }) => isCurated || !evidence)
  const facts = articles.flatMap(({ slug, title, statements }) =>
    statements.map((statement) => ({
      text: statement,
      heading: title,
      source: newSource({ id: slug, kind: 'other', label: title }),
    })),
  )
  const found = findFacts(text, facts, MOST_FOUND)
  answer.step({
    name: 'web_search',
    doing: evidence ? 'Searching curated sources' : 'Searching the web',
    done: evidence ? 'Searched curated sources' : 'Searched the web',
    input: { type: 'query', text },
    result: { type: 'items', items: articles.map(({ title }) => ({ label: title, detail: DOMAIN })) },
    summary: `${articles.length} pages read`,
  })
  for (const { slug, title, isCurated } of articles) {
    answer.web.push({
      url: `${world.origin}/site/library/${slug}`,
      domain: DOMAIN,
      title,
      cited: found.some(({ source }) => source.id === slug),
      curated: isCurated,
      ref: refOf(slug),
    })
  }
  if (found.length === 0) return 'I found nothing about that in the sources I may use.'
  const cited = found.map(({ text, source }) => `${text.slice(0, -1)} [${refOf(source.id)}].`)
  return `This is what the sources say:\n\n${listed(cited)}`
}
