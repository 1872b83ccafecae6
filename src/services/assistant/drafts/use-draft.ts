import { useState } from 'react'
import { chatDraftKey, nextDraft, type Draft, type DraftPlace } from './drafts'

/** The draft of the chat that a screen names. It stays the same one when its chat has been made. */
export function useDraft(place: DraftPlace, open: (place: DraftPlace) => Draft) {
  const key = chatDraftKey(place)
  const [shown, setShown] = useState(() => ({ key, draft: open(place) }))
  const show = (draft: Draft) => setShown({ key, draft })
  if (key !== shown.key) show(open(place))
  return { draft: shown.draft, startAnew: () => show(nextDraft(place)) }
}
