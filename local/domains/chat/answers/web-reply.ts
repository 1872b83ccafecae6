import { LIBRARY } from '../../../scripts/library.ts'
import { newSource, type Fact } from '../facts/fact.ts'
import { listed, refOf, type Answer } from './answer.ts'
import type { Question } from './question.ts'
import { findFacts } from './search.ts'

const MOST_FOUND = 3
const DOMAIN = 'library.example'

/** From outside the practice: every statement with the page on which it stands. */
export function webReply({ world, text: asked, evidence }: Question, answer: Answer): string {
  const articles = LIBRARY.filter(({ isCurated }) => isCurated || !evidence)
  const facts = articles.flatMap(({ slug, title, statements }) =>
    statements.map((statement) => ({
      text: statement,
      heading: title,
      source: newSource({ id: slug, kind: 'other', label: title }),
    })),
  )
  const found = findFacts(asked, facts, MOST_FOUND)
  answer.step({
    name: 'web_search',
    doing: evidence ? 'Searching curated sources' : 'Searching the web',
    done: evidence ? 'Searched curated sources' : 'Searched the web',
    input: { type: 'query', text: asked },
    result: { type: 'items', items: articles.map(({ title }) => ({ label: title, detail: DOMAIN })) },
    summary: `${articles.length} pages read`,
  })
  const text =
    found.length === 0
      ? 'I found nothing about that in the sources I may use.'
      : evidence
        ? `This is what the sources say:\n\n${listed(found.map(withMarker))}`
        : `${tableOf(found)}\n\nThis is what the pages say:\n\n${listed(found.map(({ text }) => text))}`
  for (const { slug, title, isCurated } of articles) {
    const cited = found.filter(({ source }) => source.id === slug)
    answer.web.push({
      url: `${world.origin}/site/library/${slug}`,
      domain: DOMAIN,
      title,
      cited: cited.length > 0,
      curated: isCurated,
      // Pages of the open web have no markers: they are cited by their places in the text.
      ...(evidence ? { ref: refOf(slug) } : { ref: null, positions: cited.map((fact) => endOf(fact, text)) }),
    })
  }
  return text
}

const withMarker = ({ text, source }: Fact) => `${text.slice(0, -1)} [${refOf(source.id)}].`

/** Drawn with as many dashes as its columns are wide, as assistants like to. */
function tableOf(found: readonly Fact[]): string {
  const pages = [...new Set(found.map(({ heading }) => heading))]
  const width = Math.max(...pages.map(({ length }) => length))
  const row = (page: string, from: string) => `| ${page.padEnd(width)} | ${from.padEnd(DOMAIN.length)} |`
  const dashes = row('-'.repeat(width), '-'.repeat(DOMAIN.length))
  return [row('Page', 'From'), dashes, ...pages.map((page) => row(page, DOMAIN))].join('\n')
}

/** In code points. */
const endOf = (statement: Fact, text: string) =>
  Array.from(text.slice(0, text.indexOf(statement.text) + statement.text.length)).length
