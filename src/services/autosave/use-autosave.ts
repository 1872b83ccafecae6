import { useEffect, useState } from 'react'
import { useStore } from 'zustand'
import { createDraft, type Draft, type DraftOptions } from './draft'
import { keptDraft, keepDraft } from './kept-drafts'
import { keepLeftTexts } from './open-autosaves'

interface AutosaveOptions extends DraftOptions {
  /** Names the text among all others, for instance `prep-notes-12`. */
  name: string
}

/** A screen that comes back goes on with them. */
const left = keepLeftTexts<string, Draft>()

function resumeOrCreate({ name, ...options }: AutosaveOptions) {
  const draft = left.get(name)
  if (draft?.isOpen()) return { name, draft }
  return {
    name,
    draft: createDraft(options, { before: keptDraft(name), keep: (held) => keepDraft(name, held) }),
  }
}

function open({ name, draft }: ReturnType<typeof resumeOrCreate>) {
  left.delete(name)
  keepDraft(name, undefined)
  draft.goOn()
  return () => {
    void draft.leave()
    if (draft.isOpen()) left.set(name, draft)
  }
}

/** A text that is saved while it is typed. */
export function useAutosave(options: AutosaveOptions) {
  const [opened, setOpened] = useState(() => resumeOrCreate(options))
  if (opened.name !== options.name) setOpened(resumeOrCreate(options))
  const { draft } = opened
  useEffect(() => open(opened), [opened])
  useEffect(() => draft.follow(options.stored), [draft, options.stored])
  const { text: value, status } = useStore(draft.store)
  return { value, status, change: draft.change, flush: draft.flush }
}
