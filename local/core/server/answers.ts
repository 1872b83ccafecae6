import type { Call } from './call.ts'
import { invalid } from './refusal.ts'

/** What an endpoint may return besides a plain record, null ("no such record") or nothing (204). */
export class Answer {
  readonly data: unknown
  readonly status: number
  readonly meta: Record<string, unknown> | undefined

  constructor(
    data: unknown,
    { status = 200, meta }: { status?: number; meta?: Record<string, unknown> } = {},
  ) {
    this.data = data
    this.status = status
    this.meta = meta
  }
}

export function created(record: unknown): Answer {
  return new Answer(record, { status: 201 })
}

const PAGE_SIZE = 20
const LARGEST_PAGE = 100

/** One page of a list. Only what is on the page is turned into answer records. */
export function paged<T>(
  call: Call,
  items: T[],
  toRecord: (item: T) => unknown,
  pageSize = PAGE_SIZE,
): Answer {
  const query = call.context.req.query()
  const perPage = Math.min(
    wholeNumber(query['per_page'] ?? query['perPage'], pageSize, 'per_page'),
    LARGEST_PAGE,
  )
  const page = wholeNumber(query['page'], 1, 'page')
  const meta = {
    current_page: page,
    last_page: Math.max(1, Math.ceil(items.length / perPage)),
    per_page: perPage,
    total: items.length,
  }
  return new Answer(items.slice((page - 1) * perPage, page * perPage).map(toRecord), { meta })
}

type SortValue = string | number | null | undefined

/**
 * The list in the order that `sort` of the query names (`-` in front turns it round), else in `usual` order.
 * Empty values always come last.
 */
export function sorted<T>(
  call: Call,
  items: T[],
  orders: Record<string, (item: T) => SortValue>,
  usual: string,
): T[] {
  const sort = call.context.req.query('sort') || usual
  const valueOf = orders[sort.replace(/^-/, '')]
  if (!valueOf) return invalid({ sort: `Unknown order "${sort}".` })
  const direction = sort.startsWith('-') ? -1 : 1
  return items
    .map((item) => ({ item, value: valueOf(item) }))
    .toSorted((a, b) => compare(a.value, b.value, direction))
    .map(({ item }) => item)
}

const alphabetical = new Intl.Collator('en', { sensitivity: 'base', numeric: true })

function compare(a: SortValue, b: SortValue, direction: number): number {
  const isEmpty = (value: SortValue) => value === null || value === undefined || value === ''
  if (isEmpty(a) || isEmpty(b)) return Number(isEmpty(a)) - Number(isEmpty(b))
  if (typeof a === 'number' && typeof b === 'number') return (a - b) * direction
  return alphabetical.compare(String(a), String(b)) * direction
}

function wholeNumber(text: string | undefined, usual: number, name: string): number {
  if (text === undefined || text === '') return usual
  return /^[1-9]\d{0,8}$/.test(text) ? Number(text) : invalid({ [name]: 'Enter a whole number from 1.' })
}
