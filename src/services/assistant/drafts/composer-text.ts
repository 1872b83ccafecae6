import { createStore } from 'zustand'
import { isEmptyDocument, joinDocuments, type ComposerDocument } from './composer-document'

export type ComposerText = ReturnType<typeof createComposerText>

/** What stands in a composer, which follows it. */
export function createComposerText() {
  const store = createStore<{ document: ComposerDocument | null }>(() => ({ document: null }))
  const get = () => store.getState().document
  const set = (document: ComposerDocument | null | undefined) =>
    store.setState({ document: !document || isEmptyDocument(document) ? null : document })
  return {
    store,
    get,
    set,
    /** What was written before, or elsewhere, never takes the place of what stands here. */
    putBefore(document: ComposerDocument | null | undefined) {
      const written = get()
      set(document && written ? joinDocuments(document, written) : (document ?? written))
    },
  }
}
