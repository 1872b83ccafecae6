type KeyPart = readonly unknown[]
type Entry = null | ((...values: never[]) => KeyPart)

type EntryKeys<Namespace extends string, Name, Of extends Entry> = Of extends (
  ...values: infer Values
) => infer Parts
  ? ((...values: Values) => readonly [Namespace, Name, ...Extract<Parts, KeyPart>]) & {
      /** Covers every variant of the entry. */
      all: readonly [Namespace, Name]
    }
  : readonly [Namespace, Name]

type QueryKeys<Namespace extends string, Entries extends Record<string, Entry>> = {
  [Name in keyof Entries]: EntryKeys<Namespace, Name, Entries[Name]>
} & {
  /** Covers every query of the domain. */
  all: readonly [Namespace]
}

/**
 * The query keys of one domain: `[namespace, entry, ...arguments]`.
 *
 *   const visitKeys = createQueryKeys('visits', { active: null, detail: (id: number) => [id] })
 *   visitKeys.active // ['visits', 'active']
 *   visitKeys.detail(12) // ['visits', 'detail', 12]
 *   visitKeys.detail.all // ['visits', 'detail'], every visit's detail
 *   visitKeys.all // ['visits']
 */
export function createQueryKeys<const Namespace extends string, const Entries extends Record<string, Entry>>(
  namespace: Namespace,
  entries: Entries & { all?: never },
): QueryKeys<Namespace, Entries> {
  const keys = Object.entries<Entry | undefined>(entries).map(([name, entry]) => {
    const all = [namespace, name]
    return [name, entry ? Object.assign((...values: never[]) => [...all, ...entry(...values)], { all }) : all]
  })
  return { ...Object.fromEntries(keys), all: [namespace] }
}
