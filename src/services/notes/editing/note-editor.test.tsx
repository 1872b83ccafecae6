import { focusManager } from '@tanstack/react-query'
import { toast } from 'sonner'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { z } from 'zod'
import { fakeBackend, type SentRequest } from '@/config/testing/fake-backend'
import { toCamelCaseKeys } from '@/config/backend/key-case'
import { markSignedIn, performLogout, userArrived } from '@/services/auth'
import { useRefusedWords } from '@/services/unfinished-work'
import { noteSchema, type Note } from '@/services/visits/records'
import { storedNote } from '@/services/visits/visit-fixtures'
import { notesApi } from '../api'
import { interruptedIn, takeEnded } from './late-saves'
import { createNoteEditor } from './note-editor'
import { resumeOrOpenEditor } from './open-edits'

const SECTIONS = [
  { id: 1, name: 'Subjective', content: 'Slept well.', sort_order: 1 },
  { id: 2, name: 'Plan', content: 'Rest.', sort_order: 2 },
  { id: 3, name: 'Other', content: '', sort_order: 3 },
]
const readNote = (changes: object) => noteSchema.parse(toCamelCaseKeys(storedNote(changes)))
const TAILORED = readNote({ body: '<p>Slept well.</p>' })
const TEMPLATED = readNote({ note_template_id: 4, body: null, sections: SECTIONS })

type Answer = Awaited<ReturnType<Parameters<typeof fakeBackend>[0]>>
const STORED: Answer = { data: storedNote() }
const REFUSED: Answer = { status: 422, code: 'validation_failed' }

/** What the backend holds; undefined when it is deleted. */
let stored: Note | undefined
let requests: SentRequest[]
const sentOnLeave: unknown[] = []
let answer: () => Answer | Promise<Answer>
/** What was saved, in order. */
const saves = () => requests.filter(({ on }) => on === 'PUT visits/12/notes/3').map(({ body }) => body)

type Editor = ReturnType<typeof openEditor>
const openEditor = () =>
  createNoteEditor({
    visitId: 12,
    send: ({ change, ...update }) =>
      'body' in change
        ? notesApi.updateNoteBody({ ...update, ...change })
        : notesApi.updateNoteSections({ ...update, ...change }),
    sendOnLeave: async ({ change }) => void sentOnLeave.push(change),
    readNote: () => Promise.resolve(stored),
  })

const stateOf = ({ store }: Editor) => store.getState().edit?.store.getState()

function edit(note = TAILORED, storedMeanwhile = note) {
  const editor = openEditor()
  onTestFinished(editor.closeEdit)
  stored = storedMeanwhile
  editor.startEdit(note)
  return { editor, status: () => stateOf(editor)?.saveStatus }
}

const CHANGE = z.object({
  body: z.string().optional(),
  sections: z.array(z.object({ id: z.number(), content: z.string() })).default([]),
})

/** As the backend stores what it takes. */
async function takeSave(change: unknown) {
  const { body, sections } = CHANGE.parse(change)
  const given = await answer()
  if (given !== STORED || !stored) return given
  if (body !== undefined) stored = { ...stored, body, sections: [] }
  storeElsewhere(Object.fromEntries(sections.map(({ id, content }) => [id, content])))
  return given
}

function storeElsewhere(contents: Record<number, string>) {
  const withNew = ({ id, ...rest }: Note['sections'][number]) => ({
    ...rest,
    id,
    content: contents[id] ?? rest.content,
  })
  stored = stored && { ...stored, sections: stored.sections.map(withNew) }
}

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1_000)
const errors = vi.spyOn(toast, 'error')
const warnings = vi.spyOn(toast, 'warning')
const isOnline = vi.spyOn(navigator, 'onLine', 'get')

beforeEach(() => {
  vi.useFakeTimers()
  errors.mockClear()
  warnings.mockClear()
  sentOnLeave.length = 0
  isOnline.mockReturnValue(true)
  stored = TAILORED
  takeEnded(3)
  answer = () => STORED
  requests = fakeBackend(({ on, body }) =>
    on.startsWith('PUT') ? takeSave(body) : { status: 404, code: 'not_found' },
  )
})
afterEach(() => {
  vi.useRealTimers()
})

test('typing is saved when it rests, and every ten seconds while it does not', async () => {
  const { editor, status } = edit()
  for (let second = 1; second <= 25; second += 1) {
    editor.editBody(() => `<p>${second}</p>`)
    await pass(1)
  }
  expect(saves()).toEqual([{ body: '<p>10</p>' }, { body: '<p>20</p>' }])
  expect(status()).toBe('saving')
  await pass(2)
  expect(saves().at(-1)).toEqual({ body: '<p>25</p>' })
  expect(status()).toBe('saved')
})

test('a cleared section waits while the others are saved, and holds up being done', async () => {
  const { editor, status } = edit(TEMPLATED)
  editor.setSectionContent(1, ' ')
  editor.setSectionContent(2, 'Rest and water.')
  await pass(3)
  expect(saves()).toEqual([{ sections: [{ id: 2, content: 'Rest and water.' }] }])
  expect(status()).toBe('blankSection')

  expect(await editor.confirmEdit(TEMPLATED)).toBe(false)
  expect(errors).toHaveBeenCalledWith("A section can't be left empty. Add some text to it, then save")
  editor.setSectionContent(1, 'Slept badly.')
  expect(await editor.confirmEdit(TEMPLATED)).toBe(true)
  expect(saves().slice(1)).toEqual([{ sections: [{ id: 1, content: 'Slept badly.' }] }])
})

test('without a connection nothing is lost, and everything is sent again once it is back', async () => {
  const { editor, status } = edit(TEMPLATED)
  answer = () => 'no answer'
  editor.setSectionContent(2, 'Rest and water.')
  await pass(3)
  expect(status()).toBe('offline')
  expect(await editor.confirmEdit(TEMPLATED)).toBe(false)

  isOnline.mockReturnValue(false)
  editor.setSectionContent(1, 'Slept badly.')
  await pass(15)
  const lost = saves().length
  answer = () => STORED
  isOnline.mockReturnValue(true)
  window.dispatchEvent(new Event('online'))
  await pass(1)
  expect(saves().slice(lost)).toEqual([
    {
      sections: [
        { id: 1, content: 'Slept badly.' },
        { id: 2, content: 'Rest and water.' },
      ],
    },
  ])
  expect(status()).toBe('saved')
})

test('what is typed while being done is saved before the edit closes', async () => {
  const { editor } = edit()
  editor.editBody(() => '<p>One</p>')
  answer = () => {
    if (saves().length === 1) editor.editBody(() => '<p>Two</p>')
    return STORED
  }
  expect(await editor.confirmEdit(TAILORED)).toBe(true)
  expect(saves()).toEqual([{ body: '<p>One</p>' }, { body: '<p>Two</p>' }])
})

test('reverting brings back the start, but for a section that was blank', async () => {
  const { editor } = edit(TEMPLATED)
  editor.setSectionContent(2, 'Rest and water.')
  editor.setSectionContent(3, 'New.')
  await pass(3)
  expect(await editor.revertEdit()).toBe(true)
  expect(saves().slice(1)).toEqual([{ sections: [{ id: 2, content: 'Rest.' }] }])
  expect(stateOf(editor)).toBeUndefined()
})

test('an instruction is recorded once, with the save that brings its edits', async () => {
  const { editor } = edit()
  answer = () => 'no answer'
  editor.applyAiEdits({ body: '<p>Short</p>' }, ['Shorter'])
  await pass(3)
  answer = () => STORED
  editor.applyAiEdits({ body: '<p>Shorter</p>' }, ['Shorter'])
  await pass(3)
  editor.editBody(() => '<p>By hand</p>')
  await pass(3)
  expect(saves().slice(1)).toEqual([
    { body: '<p>Shorter</p>', instructions: ['Shorter'], source: 'ai_edit' },
    { body: '<p>By hand</p>' },
  ])
})

test('a refused save keeps the text and is tried again with the next change', async () => {
  const { editor, status } = edit()
  answer = () => REFUSED
  editor.editBody(() => '<p>One</p>')
  await pass(30)
  expect([saves().length, status()]).toEqual([1, 'failed'])
  answer = () => STORED
  editor.editBody(() => '<p>Two</p>')
  await pass(3)
  expect([saves().length, status()]).toEqual([2, 'saved'])
})

test('a tailored note that still has sections becomes one text when it is confirmed', async () => {
  const sections = SECTIONS.slice(0, 2).map((section) => ({
    ...section,
    content: `${section.content}\nWell.`,
  }))
  const legacy = readNote({ body: null, sections })
  const { editor } = edit(legacy)
  const body = '<h2>Subjective</h2><p>Slept well.</p><p>Well.</p><h2>Plan</h2><p>Rest.</p><p>Well.</p>'
  expect(stateOf(editor)?.draft.body).toBe(body)
  editor.editBody(() => `${body}<p>Call.</p>`)
  await pass(15)
  expect(saves()).toEqual([])
  await editor.confirmEdit(legacy)
  expect(saves()).toEqual([{ body: `${body}<p>Call.</p>` }])
})

test('an edit begins with what another window has saved since', async () => {
  const { editor } = edit(TAILORED, readNote({ body: '<p>Slept badly.</p>' }))
  await pass(0)
  editor.editBody(() => '<p>Slept badly. Tired.</p>')
  await pass(2)
  expect(stateOf(editor)).toMatchObject({ start: { body: '<p>Slept badly.</p>' } })
  expect(saves()).toEqual([{ body: '<p>Slept badly. Tired.</p>' }])
})

test('a page that closes sends the last words, but writes over nothing that it has not read for long', async () => {
  const { editor } = edit()
  await pass(1)
  const leaveWith = (body: string) => {
    editor.editBody(() => body)
    window.dispatchEvent(new Event('pagehide'))
    expect(interruptedIn(12)).toMatchObject([{ newest: { body } }])
  }
  leaveWith('<p>Slept well. Came alone.</p>')
  expect(sentOnLeave).toEqual([{ body: '<p>Slept well. Came alone.</p>' }])
  await pass(200)
  leaveWith('<p>Slept well. Came late.</p>')
  expect(sentOnLeave).toHaveLength(1)
})

test('a note that was read for long, and closed after one more word, keeps that word and what others wrote', async () => {
  const { editor } = edit()
  await pass(200)
  stored = readNote({ body: '<p>Slept well.</p><p>Allergic to penicillin</p>' })
  editor.editBody((body) => body.replace('well', 'badly'))
  await pass(0)
  window.dispatchEvent(new Event('pagehide'))
  expect(sentOnLeave).toEqual([{ body: '<p>Slept badly.</p><p>Allergic to penicillin</p>' }])
})

test('an edit that stood open keeps what another device has stored, also when it is taken back', async () => {
  const { editor } = edit(TEMPLATED)
  editor.setSectionContent(1, 'Slept badly.')
  await pass(60)
  storeElsewhere({ 1: 'Slept badly.\nAllergic to penicillin', 2: 'Rest. Ibuprofen 400 mg' })
  editor.setSectionContent(2, 'Rest.\nWalks.')
  await pass(3)
  expect(saves().at(-1)).toEqual({ sections: [{ id: 2, content: 'Rest. Ibuprofen 400 mg\nWalks.' }] })
  expect(warnings).not.toHaveBeenCalled()

  await editor.revertEdit()
  expect(stored?.sections.map(({ content }) => content)).toEqual([
    'Slept well.\nAllergic to penicillin',
    'Rest. Ibuprofen 400 mg',
    '',
  ])
})

test('what both devices wrote into the same line stands twice, and the clinician hears of it', async () => {
  const { editor } = edit(TEMPLATED)
  await pass(60)
  storeElsewhere({ 2: 'Ibuprofen 400 mg' })
  editor.setSectionContent(2, 'Ibuprofen 200 mg')
  expect(await editor.confirmEdit(TEMPLATED)).toBe(true)
  expect(saves()).toEqual([{ sections: [{ id: 2, content: 'Ibuprofen 200 mg\nIbuprofen 400 mg' }] }])
  expect(warnings).toHaveBeenCalledOnce()
})

test('a save that arrived without an answer is nothing that another device wrote', async () => {
  const { editor, status } = edit()
  answer = () => 'no answer'
  editor.editBody(() => '<p>Slept badly.</p>')
  await pass(3)
  stored = readNote({ body: '<p>Slept badly.</p>' })
  answer = () => STORED
  editor.editBody(() => '<p>Slept badly. Tired.</p>')
  await pass(15)
  expect([saves().at(-1), status()]).toEqual([{ body: '<p>Slept badly. Tired.</p>' }, 'saved'])
})

test('who comes back to an open edit sees what another window has saved meanwhile', async () => {
  const { editor } = edit()
  const leave = editor.open()
  editor.editBody(() => '<p>Here.</p>')
  await pass(3)
  stored = readNote({ body: '<p>Here.</p><ul><li>There</li></ul>' })
  focusManager.onFocus()
  await pass(0)
  expect(stateOf(editor)?.draft.body).toBe('<p>Here.</p><ul><li>There</li></ul>')

  editor.editBody(() => '<p>Here again.</p><ul><li><p>There</p></li></ul>')
  stored = readNote({ body: '<p>Here.</p><ul><li>There</li><li>Twice</li></ul>' })
  focusManager.onFocus()
  await pass(3)
  expect(saves().at(-1)).toEqual({
    body: '<p>Here again.</p><ul><li><p>There</p></li><li>Twice</li></ul>',
  })
  leave()
})

test.each<[way: string, end: (editor: Editor) => unknown, staysStored: string]>([
  ['"Done"', (editor) => editor.confirmEdit(TAILORED), '<p>One two</p>'],
  ['"Revert changes"', (editor) => editor.revertEdit(), '<p>Slept well.</p>'],
  ['leaving the page', (editor) => editor.open()(), '<p>One two</p>'],
  ['leaving without the last words', (editor) => editor.closeEdit(), '<p>One</p>'],
])('an older save that arrives after %s does not stay', async (_way, end, staysStored) => {
  const { editor } = edit()
  answer = () => 'no answer'
  editor.editBody(() => '<p>Late</p>')
  await pass(3)
  answer = () => STORED
  editor.editBody(() => '<p>One</p>')
  await pass(15)
  editor.editBody(() => '<p>One two</p>')
  await end(editor)
  await pass(5)
  expect(stateOf(editor)).toBeUndefined()
  const inTime = saves().length
  stored = readNote({ body: '<p>Late</p>' })
  await pass(20)
  expect(saves().slice(inTime)).toEqual([{ body: staysStored }])
})

test('a line that another device saved within the same moment as "Done" stands beside those from here', async () => {
  const { editor } = edit(TEMPLATED)
  editor.setSectionContent(2, 'Rest.\nWalks.')
  await editor.confirmEdit(TEMPLATED)
  storeElsewhere({ 2: 'Rest.\nIbuprofen 400 mg' })
  await pass(10)
  expect(stored?.sections[1]?.content).toBe('Rest.\nWalks.\nIbuprofen 400 mg')

  await pass(20)
  storeElsewhere({ 2: 'Rest.' })
  await pass(120)
  expect(stored?.sections[1]?.content).toBe('Rest.')
})

test('a note that is deleted with a save on its way is looked after for two minutes', async () => {
  const { editor } = edit()
  answer = () => 'no answer'
  editor.editBody(() => '<p>Late</p>')
  await pass(3)
  editor.closeEdit()
  stored = undefined
  await pass(180)
  expect(takeEnded(3)).toBeUndefined()
})

test('an older save that arrives while the page is back and edits again takes nothing of the new edit', async () => {
  const { editor } = edit()
  answer = () => 'no answer'
  editor.editBody(() => '<p>Late</p>')
  await pass(3)
  answer = () => STORED
  editor.editBody(() => '<p>One</p>')
  await editor.confirmEdit(TAILORED)
  const again = readNote({ body: '<p>One</p>' })
  const { editor: onReturn } = edit(again)
  onReturn.editBody(() => '<p>One two</p>')
  await pass(3)
  stored = readNote({ body: '<p>Late</p>' })
  await pass(20)
  await onReturn.confirmEdit(again)
  await pass(0)
  expect(saves().slice(1)).toEqual([
    { body: '<p>One</p>' },
    { body: '<p>One two</p>' },
    { body: '<p>One two</p>' },
  ])
})

test('a page that goes away and comes back finds what it could not save', async () => {
  const editor = resumeOrOpenEditor(12, openEditor)
  const leave = editor.open()
  editor.startEdit(TAILORED)
  answer = () => ({ status: 503, code: 'maintenance' })
  editor.editBody(() => '<p>One</p>')
  leave()
  await pass(1)
  expect(resumeOrOpenEditor(12, openEditor)).toBe(editor)
  answer = () => STORED
  await pass(10)
  expect(saves().at(-1)).toEqual({ body: '<p>One</p>' })
  expect(resumeOrOpenEditor(12, openEditor)).not.toBe(editor)
})

test('a page that goes away during a save leaves no later words behind', async () => {
  const editor = resumeOrOpenEditor(12, openEditor)
  const leave = editor.open()
  editor.startEdit(TAILORED)
  answer = async () => {
    await new Promise((resolve) => setTimeout(resolve, 1_000))
    return STORED
  }
  editor.editBody(() => '<p>One</p>')
  await pass(2.5)
  editor.editBody(() => '<p>One two</p>')
  leave()
  await pass(5)
  expect(saves()).toEqual([{ body: '<p>One</p>' }, { body: '<p>One two</p>' }])
  expect(stateOf(editor)).toBeUndefined()
})

test('what was typed when the session expired is joined with what others wrote until its person is back', async () => {
  const signIn = () => {
    markSignedIn()
    userArrived(2)
  }
  signIn()
  const editor = resumeOrOpenEditor(12, openEditor)
  editor.startEdit(TEMPLATED)
  stored = TEMPLATED
  await pass(1)
  editor.setSectionContent(2, 'Rest well.\nWalks.')
  void performLogout({ isExpectedBack: true })
  await pass(5)
  expect([stateOf(editor), saves()]).toEqual([undefined, []])
  storeElsewhere({ 2: 'Ibuprofen 400 mg\nRest at home.' })
  signIn()
  await pass(5)
  const both = 'Rest well.\nWalks.\nIbuprofen 400 mg\nRest at home.'
  expect(saves()).toEqual([{ sections: [{ id: 2, content: both }] }])
  expect(warnings).toHaveBeenCalledOnce()
})

test('whoever can no longer save a note finds the last words in another place', async () => {
  const editor = resumeOrOpenEditor(12, openEditor)
  const leave = editor.open()
  editor.startEdit(TAILORED)
  answer = () => ({ status: 404, code: 'not_found' })
  editor.editBody(() => '<p>Allergic to latex</p>')
  leave()
  await pass(1)
  expect(useRefusedWords.getState().texts).toEqual(['Allergic to latex'])
  expect(stateOf(editor)).toBeUndefined()
})
