import { createStore } from 'zustand/vanilla'
import { createAutosave } from './autosave'
import { saveOutcomeOf } from './save-outcome'

export const SAVE_STATUS = { IDLE: 'idle', SAVING: 'saving', SAVED: 'saved', FAILED: 'failed' } as const
export type SaveStatus = (typeof SAVE_STATUS)[keyof typeof SAVE_STATUS]

export interface DraftOptions<Value> {
  /** What the backend holds. */
  stored: Value
  save: (value: Value) => Promise<unknown>
  /** The same in a request that outlives the page. */
  saveOnLeave?: (value: Value) => Promise<unknown>
}

export type Draft<Value> = ReturnType<typeof createDraft<Value>>

/** One value that is being typed, and how saving it goes. */
export function createDraft<Value>({ stored, save, saveOnLeave }: DraftOptions<Value>) {
  const store = createStore<{ value: Value; status: SaveStatus }>(() => ({
    value: stored,
    status: SAVE_STATUS.IDLE,
  }))
  const autosave = createAutosave({
    save: async () => {
      const { value } = store.getState()
      const outcome = await saveOutcomeOf(save(value))
      // Nothing is called saved while later words wait.
      const isNewest = store.getState().value === value
      if (isNewest) store.setState({ status: outcome === 'saved' ? SAVE_STATUS.SAVED : SAVE_STATUS.FAILED })
      return outcome
    },
    saveOnLeave: () => void saveOnLeave?.(store.getState().value).catch(() => {}),
  })
  function change(value: Value) {
    store.setState({ value, status: SAVE_STATUS.SAVING })
    autosave.changed()
  }

  /** What another window saved shows here, unless something was typed that is not saved yet. */
  function follow(value: Value) {
    const { status } = store.getState()
    if (status === SAVE_STATUS.IDLE || status === SAVE_STATUS.SAVED) store.setState({ value })
  }

  const { flush, leave, hasUnsaved } = autosave
  return { store, change, follow, flush, leave, hasUnsaved }
}
