import { z } from 'zod'
import { create, type StateCreator } from 'zustand'
import { createJSONStorage, persist, type PersistOptions } from 'zustand/middleware'
import { localMemory, onStoredElsewhere, readLocalJson } from './local-storage'

type Fields<State> = { [Field in keyof State]?: z.ZodType<State[Field]> }

interface KeptStoreOptions<State> extends Pick<
  PersistOptions<State, Partial<State>>,
  'name' | 'version' | 'migrate'
> {
  /** What of the store is kept. A field that an earlier version has written in another form costs only itself. */
  kept: Fields<State>
}

/**
 * A store that the browser keeps under `name`. Each window writes the whole of it, so each follows the others: else it
 * would bring back what was changed there.
 */
export function createKeptStore<State extends object>(
  initialize: StateCreator<State, [['zustand/persist', unknown]]>,
  { kept, ...options }: KeptStoreOptions<State>,
) {
  const { name, version = 0 } = options
  const storage = createJSONStorage<Partial<State>>(() => localMemory)
  const useStore = create<State>()(
    persist(initialize, {
      ...options,
      storage,
      partialize: (state) => fieldsOf(state, kept),
      merge: (stored, current) => ({ ...current, ...fieldsOf(stored, kept) }),
    }),
  )
  const sameForm = z.object({ version: z.literal(version) })
  onStoredElsewhere(name, () => {
    // Windows of two releases would go on replacing each other's form.
    if (readLocalJson(name, sameForm)) void useStore.persist.rehydrate()
  })
  return useStore
}

function fieldsOf<State extends object>(stored: unknown, kept: Fields<State>): Partial<State> {
  const fields: Partial<State> = {}
  for (const name in kept) {
    const read = kept[name]?.safeParse(stored instanceof Object ? Reflect.get(stored, name) : undefined)
    if (read?.success) fields[name] = read.data
  }
  return fields
}
