import { createStore } from 'zustand'
import { createComposerModes } from './composer-modes'
import { createComposerText } from './composer-text'

/** What is begun on the home page. The chat to which its files go uploads them. */
export const homeDraft = {
  text: createComposerText(),
  modes: createComposerModes(),
  files: createStore<{ files: readonly File[] }>(() => ({ files: [] })),
}

export function forgetHomeDraft() {
  homeDraft.text.set(null)
  homeDraft.modes.setState(homeDraft.modes.getInitialState())
  homeDraft.files.setState({ files: [] })
}
