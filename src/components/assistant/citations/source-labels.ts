/*
 * Turns a cited source into the texts that name it: a short label for a chip, a full title with
 * pages and sections, a title for a row with a date, and the place where it is kept. Each function
 * branches on the type of the source, and what is left after web pages and connector files is a
 * patient's record with a group. The longer texts build on the shorter ones, so a change to the
 * name of a group shows in labels, titles and rows alike.
 */
import { t } from '@/i18n'
import {
  pageRanges,
  SOURCE_GROUP_KIND,
  type CitedSource,
  type RecordSourceGroup,
  type WebSource,
} from '@/services/assistant'

/** The site of a page: its domain without "www.". */
export const getSiteName = ({ domain }: WebSource) => domain.replace(/^www\./, '')

/**
 * An empty title counts as none, and the site stands in for it.
 */
const getWebPageTitle = (page: WebSource) => page.title || getSiteName(page)

/**
 * Matches at the end of a name only: "Visit · 2024-03-01" becomes "Visit".
 */
const SESSION_DAY = / · \d{4}-\d{2}-\d{2}$/

/** Short, for a chip. */
export function getSourceLabel(source: CitedSource): string {
  if (source.type === 'web') return getSiteName(source.page) || source.page.title || source.page.url
  if (source.type === 'connector') return source.file.name
  const { kind } = source.group
  const name = groupName(source.group)
  // Just a session loses its day here; a chart of the same name keeps it.
  return kind === SOURCE_GROUP_KIND.session ? name.replace(SESSION_DAY, '') : name
}

const groupName = ({ name }: RecordSourceGroup) => name ?? t('chat.sourceDeleted')

/** With the pages or sections that are cited. */
export function getSourceTitle(source: CitedSource): string {
  if (source.type === 'web') return getWebPageTitle(source.page)
  return source.type === 'connector' ? source.file.name : sourceGroupLabel(source.group)
}

function sourceGroupLabel(group: RecordSourceGroup): string {
  const { fromLibrary, pages, sections } = group
  // "Lab report" with pages 1, 2, 3 and 5 and the section "Plan" becomes "Lab report, pp. 1–3, 5,
  // Plan".
  const source = [groupName(group), ...pageTexts(pages), ...sections].join(', ')
  return fromLibrary ? t('chat.sourceFromLibrary', { source }) : source
}

function pageTexts(pages: readonly number[]): string[] {
  const [page] = pages
  if (page === undefined) return []
  return [
    pages.length === 1 ? t('chat.sourcePage', { page }) : t('chat.sourcePages', { pages: pageRanges(pages) }),
  ]
}

/** For a row that shows the day of the source beside it. */
export function getSourceRowTitle(source: CitedSource): string {
  const title = getSourceTitle(source)
  const date = source.type === 'patient' ? source.group.date : null
  // The day is cut out of the finished title, so it goes even where pages or sections follow the
  // name.
  return date ? title.replace(` · ${date}`, '') : title
}

const ORIGINS = {
  [SOURCE_GROUP_KIND.attachment]: 'chat.citations.attachment',
  [SOURCE_GROUP_KIND.chart]: 'chat.citations.chart',
  [SOURCE_GROUP_KIND.dataFile]: 'chat.citations.dataFile',
  [SOURCE_GROUP_KIND.session]: 'chat.citations.session',
} as const

/** Where a source is kept. */
export function getSourceOrigin(source: CitedSource): string {
  if (source.type === 'web') return getSiteName(source.page)
  if (source.type === 'connector') return t('chat.citations.connectorFile')
  const { kind } = source.group
  return t(isKnownKind(kind) ? ORIGINS[kind] : 'chat.citations.patientFile')
}

/**
 * Looks at own keys only, so that a kind such as "toString" is not found on the prototype.
 */
const isKnownKind = (kind: string): kind is keyof typeof ORIGINS => Object.hasOwn(ORIGINS, kind)

/** What a chip is called: its first source, and how many more there are. */
export function citationSpotLabel(first: CitedSource, count: number): string {
  const source = getSourceLabel(first)
  // The count includes the first source, so 3 reads as "and 2 more".
  return count === 1
    ? t('chat.citations.spot', { source })
    : t('chat.citations.spotMore', { source, count: count - 1 })
}
