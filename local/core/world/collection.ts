export type Id = number | string

/** Records of one kind, by id. Endpoints change the records themselves; an answer is written out at once. */
export class Collection<T extends { id: Id }> {
  #records = new Map<Id, T>()
  #takeId: () => number
  /** What `set` of the control interface begins a new record with, so that a test names only what matters. */
  blank: (id: Id) => { id: Id } = (id) => ({ id })
  /** What follows when `set` has changed a record: somebody did that outside, in their own calendar for example. */
  wasSet: (record: { id: Id }, fields: string[]) => void = () => {}

  constructor(takeId: () => number) {
    this.#takeId = takeId
  }

  get(id: Id | null | undefined): T | undefined {
    return id === null || id === undefined ? undefined : this.#records.get(id)
  }

  all(): T[] {
    return [...this.#records.values()]
  }

  find(fits: (record: T) => boolean): T | undefined {
    for (const record of this.#records.values()) if (fits(record)) return record
    return undefined
  }

  filter(fits: (record: T) => boolean): T[] {
    return this.all().filter(fits)
  }

  /** Stores a record under its own id, in place of an older one. */
  put<R extends T>(record: R): R {
    this.#records.set(record.id, record)
    return record
  }

  /** Stores a new record under the next free number. */
  add(record: Omit<T, 'id'>): T {
    // oxlint-disable-next-line typescript/no-unsafe-type-assertion -- an id and the rest are the whole record
    return this.put({ id: this.#takeId(), ...record } as unknown as T)
  }

  remove(id: Id): boolean {
    return this.#records.delete(id)
  }

  clear(): void {
    this.#records.clear()
  }

  highestId(): number {
    let highest = 0
    for (const id of this.#records.keys()) if (typeof id === 'number' && id > highest) highest = id
    return highest
  }
}

/** A copy that leaves out what answers must not show. */
export function without<T extends object, Key extends keyof T>(record: T, ...hidden: Key[]): Omit<T, Key> {
  const copy = { ...record }
  for (const key of hidden) delete copy[key]
  return copy
}
