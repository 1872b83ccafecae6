import { createStore } from 'zustand'
import { createComposerText } from './composer-text'

/** What is begun on the home page. The chat to which its files go uploads them. */
export const homeDraft = {
  text: createComposerText(),
  files: createStore<{ files: readonly File[] }>(() => ({ files: [] })),
}

export function forgetHomeDraft() {
  homeDraft.text.set(null)
  homeDraft.files.setState({ files: [] })
}
