/** What may leave the page is chosen: the named keys, each with a value of its kind. What nobody named stays. */

/** Gives back what may leave of a value; undefined when nothing may. */
export type Kind = (value: unknown) => unknown
export type Allowed = Record<string, Kind>

/** Stands where a text was that may hold more than our own words. */
export const FILTERED = '[Filtered]'

export const only =
  (allowed: Allowed): Kind =>
  (value) =>
    isRecord(value) ? choose(value, allowed) : undefined

export const each =
  (kind: Kind): Kind =>
  (value) =>
    Array.isArray(value) ? value.map(kind).filter((kept) => kept !== undefined) : undefined

/** Changes the record itself: the reporting library goes on with it. */
export function keepOnly<Kept extends object>(record: Kept, allowed: Allowed): Kept {
  const chosen = choose(record, allowed)
  for (const key of Object.keys(record)) Reflect.deleteProperty(record, key)
  return Object.assign(record, chosen)
}

/** A count, a time or a yes. */
export const fact: Kind = (value) =>
  typeof value === 'number' || typeof value === 'boolean' ? value : undefined

/** One word that a program chose: a status, a version, an identifier. */
export const code: Kind = (value) =>
  typeof value === 'string' ? CODE.exec(value)?.[0] : typeof value === 'number' ? value : undefined
const CODE = /^[\w.:/+-]{1,100}$/

const choose = (record: object, allowed: Allowed) =>
  Object.fromEntries(
    Object.entries(allowed)
      .map(([key, kind]) => [key, kind(Reflect.get(record, key))])
      .filter(([, kept]) => kept !== undefined),
  )

const isRecord = (value: unknown): value is object =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
