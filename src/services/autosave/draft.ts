import { createStore } from 'zustand/vanilla'
import { knownText, type HeldText } from './records'
import { createSharedText, type TextBackend } from './shared-text'

export const SAVE_STATUS = { IDLE: 'idle', SAVING: 'saving', SAVED: 'saved', FAILED: 'failed' } as const
export type SaveStatus = (typeof SAVE_STATUS)[keyof typeof SAVE_STATUS]

export interface DraftOptions extends TextBackend {
  /** What the backend holds. */
  stored: string
}

/** How the page before has left the text, and what is done when this one is left. */
interface OtherPages {
  before?: HeldText
  keep?: (held: HeldText) => void
}

export type Draft = ReturnType<typeof createDraft>

/** One text that is being typed, and how saving it goes. */
export function createDraft({ stored, ...backend }: DraftOptions, { before, keep }: OtherPages = {}) {
  const held = before ?? { text: stored, known: knownText(stored) }
  const store = createStore<HeldText & { status: SaveStatus }>(() => ({ ...held, status: SAVE_STATUS.IDLE }))
  const text = createSharedText(backend, {
    get: () => store.getState(),
    set: ({ text, known }) => store.setState({ text, known }),
    saved(outcome, isNewest) {
      // Nothing is called saved while later words wait, or where nothing was typed.
      if (!isNewest || store.getState().status === SAVE_STATUS.IDLE) return
      store.setState({ status: outcome === 'saved' ? SAVE_STATUS.SAVED : SAVE_STATUS.FAILED })
    },
    left: keep,
  })

  function change(value: string) {
    store.setState({ text: value, status: SAVE_STATUS.SAVING })
    text.changed()
  }

  /** What another window saved shows here, unless something was typed that is not saved yet. */
  function follow(stored: string) {
    const { status } = store.getState()
    if (status === SAVE_STATUS.IDLE || status === SAVE_STATUS.SAVED) text.follow(stored)
  }

  /** What the page before may not have saved is saved now. */
  function goOn() {
    if (before) change(store.getState().text)
    before = undefined
  }

  return { ...text, store, change, follow, goOn }
}
