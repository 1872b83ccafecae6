import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { workLostBy } from '@/services/unfinished-work'
import { createDraft } from './draft'
import { openAutosaves } from './open-autosaves'

function openDraft(text: string) {
  const backend = { text }
  const save = async (text: string) => void (backend.text = text)
  const draft = createDraft({ stored: text, readStored: async () => backend.text, save, saveOnLeave: save })
  return { backend, draft }
}

const leavePage = () => openAutosaves.forEach(({ saveOnLeave }) => saveOnLeave?.())

beforeEach(() => void vi.stubGlobal('navigator', { onLine: true }))
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
})

test('a copy that was read before the last save, and comes late, brings no older words back', async () => {
  const { draft } = openDraft('Rest.')
  draft.change('Rest. Allergic.')
  await draft.flush()
  draft.follow('Rest.')
  expect(draft.store.getState()).toMatchObject({ text: 'Rest. Allergic.', status: 'saved' })
  draft.follow('From elsewhere.\nRest. Allergic.')
  expect(draft.store.getState().text).toBe('From elsewhere.\nRest. Allergic.')
})

test('a page that comes back knows what it sent on leaving for its own', async () => {
  vi.useFakeTimers({ now: 0 })
  const { backend, draft } = openDraft('Rest.')
  draft.change('Rest. All')
  await vi.advanceTimersByTimeAsync(100)
  leavePage()
  expect(backend.text).toBe('Rest. All')
  vi.setSystemTime(60_000)
  draft.change('Rest. Allergic.')
  await draft.flush()
  expect(backend.text).toBe('Rest. Allergic.')
})

test('a page that has not read yet what is stored writes over nothing when it closes, and asks first', async () => {
  const { backend, draft } = openDraft('Rest.')
  backend.text = 'Rest.\nAllergic to penicillin.'
  draft.change('Rest well.')
  expect(workLostBy('closing')).toMatchObject([{ kind: 'text' }])
  leavePage()
  expect(backend.text).toBe('Rest.\nAllergic to penicillin.')
  await draft.flush()
  expect(backend.text).toBe('Rest well.\nAllergic to penicillin.')
  expect(workLostBy('closing')).toEqual([])
})

test('new words that another save has crossed come back, also where two people have long been writing', async () => {
  vi.useFakeTimers({ now: 0 })
  vi.spyOn(Math, 'random').mockReturnValue(0)
  const { backend, draft } = openDraft('Rest.')
  const type = (line: string) => draft.change(`${draft.store.getState().text}\n${line}`)
  const saveElsewhere = (line: string, read = backend.text) => void (backend.text = `${read}\n${line}`)
  type('Walks.')
  await vi.advanceTimersByTimeAsync(3_000)
  saveElsewhere('Allergic to penicillin.')
  await vi.advanceTimersByTimeAsync(3_000)
  saveElsewhere('Sleeps badly.')
  type('Metoprolol 50 mg')
  await vi.advanceTimersByTimeAsync(1_500)
  saveElsewhere('Lives alone.')
  const readElsewhere = backend.text
  await vi.advanceTimersByTimeAsync(1_000)
  expect(backend.text).toContain('Metoprolol 50 mg')
  saveElsewhere('Came alone.', readElsewhere)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(backend.text).toContain('Metoprolol 50 mg')
  expect(backend.text).toContain('Came alone.')
})

test('one word in a page that stood open for hours, which is closed at once, undoes nothing', async () => {
  const { backend, draft } = openDraft('Rest.\nWalks.')
  backend.text = 'Rest.\nWalks.\nAllergic to penicillin.'
  draft.change('Rest well.\nWalks.')
  await expect.poll(() => draft.store.getState().text).toContain('penicillin')
  leavePage()
  expect(backend.text).toBe('Rest well.\nWalks.\nAllergic to penicillin.')
})

test('lines that are refused move to another place, and what is typed meanwhile follows them', async () => {
  const moved: string[] = []
  const draft = createDraft({
    stored: 'Rest.',
    readStored: async () => 'Rest.\nWalks.',
    save: () => Promise.reject(new Error('Locked')),
    async saveElsewhere(lines) {
      moved.push(lines)
      if (moved.length === 1) draft.change(`${draft.store.getState().text}\nSleeps badly.`)
    },
  })
  draft.change('Rest.\nAllergic.')
  await draft.flush()
  await draft.flush()
  expect(moved).toEqual(['Allergic.', 'Sleeps badly.'])
  expect(draft.store.getState()).toMatchObject({ text: 'Rest.\nWalks.', status: 'saved' })
})
