import { useEffect } from 'react'
import { createStore, useStore } from 'zustand'
import { CHAT_DEPTH, type ChatDepth } from '../stream/chat-depth'
import type { ComposerText } from './composer-text'

/** How a message is to be answered. Belongs to its words: it is kept with them, and comes back with them. */
export interface ComposerModes {
  depth: ChatDepth
  evidence: boolean
}

const USUAL: ComposerModes = { depth: CHAT_DEPTH.quick, evidence: false }

export const createComposerModes = () => createStore(() => USUAL)

interface WrittenMessage {
  text: ComposerText
  modes: ReturnType<typeof createComposerModes>
}

export function useComposerModes({ text, modes }: WrittenMessage) {
  // Whoever leaves without a word has asked nothing.
  useEffect(
    () => () => {
      if (text.get() === null) modes.setState(USUAL)
    },
    [text, modes],
  )
  return {
    ...useStore(modes),
    onDepthChange: (depth: ChatDepth) => modes.setState({ depth }),
    onEvidenceChange: (evidence: boolean) => modes.setState({ evidence }),
  }
}
