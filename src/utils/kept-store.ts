import { create, type StateCreator } from 'zustand'
import { createJSONStorage, persist, type PersistOptions } from 'zustand/middleware'
import { localMemory, onStoredElsewhere, readLocalJson } from './local-storage'

/**
 * A store that the browser keeps under `name`. Each window writes the whole of it, so each follows the others: else it
 * would bring back what was changed there.
 */
export function createKeptStore<State, Kept = State>(
  initialize: StateCreator<State, [['zustand/persist', unknown]]>,
  options: PersistOptions<State, Kept>,
) {
  const { name, version = 0 } = options
  const storage = createJSONStorage<Kept>(() => localMemory)
  const useStore = create<State>()(persist(initialize, { storage, ...options }))
  onStoredElsewhere(name, () => {
    const stored = readLocalJson(name)
    // Windows of two releases would go on replacing each other's form.
    if (stored instanceof Object && 'version' in stored && stored.version === version) {
      void useStore.persist.rehydrate()
    }
  })
  return useStore
}
