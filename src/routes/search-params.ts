import { defaultParseSearch, defaultStringifySearch } from '@tanstack/react-router'
import { z } from 'zod'
import { DATE_RANGE_OPTIONS } from '@/utils/times/date-ranges'

/**
 * The router reads `?page=2` as a number and `?mine=true` as a boolean. Where only text makes sense, that loses
 * something: a long run of digits is rounded, "007" is no longer itself. These keys are taken as they stand.
 */
const TEXT_KEYS = [
  'claim',
  'code',
  'email',
  'reauth',
  'redirect',
  'redirectTo',
  'request',
  'return_to',
  'searchText',
  'state',
  'token',
]

type Search = Record<string, unknown>

export function parseSearch(query: string): Search {
  const given = new URLSearchParams(query)
  const texts = TEXT_KEYS.filter((key) => given.has(key)).map((key) => [key, given.get(key)])
  return { ...defaultParseSearch(query), ...Object.fromEntries(texts) }
}

export function stringifySearch(search: Search): string {
  const texts = new URLSearchParams()
  const others: Search = {}
  for (const [key, value] of Object.entries(search)) {
    if (TEXT_KEYS.includes(key) && typeof value === 'string') texts.set(key, value)
    else others[key] = value
  }
  const query = [defaultStringifySearch(others).slice(1), texts.toString()].filter(Boolean).join('&')
  return query && `?${query}`
}

/** A value that does not fit is dropped, and the page opens without it. */
export const dropped = <Schema extends z.ZodType>(schema: Schema) => schema.optional().catch(undefined)

export const positiveWholeNumber = z.number().int().positive()

/** Which part of a long list is shown: the first, where the address names none that can be. */
export const listPage = positiveWholeNumber.default(1).catch(1)

export const dateRange = z.enum(DATE_RANGE_OPTIONS)
