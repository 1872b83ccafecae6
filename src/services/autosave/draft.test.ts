import { expect, test } from 'vitest'
import { createDraft } from './draft'
import { openAutosaves } from './open-autosaves'

function openDraft(text: string) {
  const backend = { text }
  const save = async (text: string) => void (backend.text = text)
  const draft = createDraft({ stored: text, readStored: async () => backend.text, save, saveOnLeave: save })
  return { backend, draft }
}

test('a copy that was read before the last save, and comes late, brings no older words back', async () => {
  const { draft } = openDraft('Rest.')
  draft.change('Rest. Allergic.')
  await draft.flush()
  draft.follow('Rest.')
  expect(draft.store.getState()).toEqual({ value: 'Rest. Allergic.', status: 'saved' })
  draft.follow('From elsewhere.')
  expect(draft.store.getState().value).toBe('From elsewhere.')
})

test('a page that comes back knows what it sent on leaving for its own', async () => {
  const { backend, draft } = openDraft('Rest.')
  draft.change('Rest. All')
  for (const { saveOnLeave } of openAutosaves) saveOnLeave?.()
  draft.change('Rest. Allergic.')
  await draft.flush()
  expect(backend.text).toBe('Rest. Allergic.')
})

test('one word in a page that stood open for hours, which is closed at once, undoes nothing', async () => {
  const { backend, draft } = openDraft('Rest.\nWalks.')
  backend.text = 'Rest.\nWalks.\nAllergic to penicillin.'
  draft.change('Rest well.\nWalks.')
  await expect.poll(() => draft.store.getState().value).toContain('penicillin')
  for (const { saveOnLeave } of openAutosaves) saveOnLeave?.()
  expect(backend.text).toBe('Rest well.\nWalks.\nAllergic to penicillin.')
})
