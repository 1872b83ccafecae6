import { expect, test, vi } from 'vitest'
import { FieldsChangedMeanwhile, layFields, layMemory, MemoryChangedMeanwhile, saveEdit } from './edits'

const shown = { name: 'Lisinopril', dosage: '20 mg', frequency: 'Once a day' }

test.each([
  ['nobody else', {}, { frequency: 'Twice a day' }, { dosage: '20 mg', frequency: 'Twice a day' }],
  [
    'another field',
    { dosage: '5 mg' },
    { frequency: 'Twice a day' },
    { dosage: '5 mg', frequency: 'Twice a day' },
  ],
  [
    'the same field alike',
    { dosage: '5 mg' },
    { dosage: '5 mg' },
    { dosage: '5 mg', frequency: 'Once a day' },
  ],
])('a corrected medication, of which %s was changed meanwhile', (_, theirs, mine, sent) => {
  const stored = { id: 7, ...shown, ...theirs }
  expect(layFields(stored, { shown, edited: { ...shown, ...mine } })).toEqual({ name: 'Lisinopril', ...sent })
})

test('a field that both changed is for the person to decide', () => {
  const lay = () =>
    layFields({ ...shown, name: 'Zestril', dosage: '5 mg' }, { shown, edited: { ...shown, dosage: '10 mg' } })
  expect(lay).toThrow(FieldsChangedMeanwhile)
  expect(lay).toThrow(expect.objectContaining({ stored: { dosage: '5 mg' } }))
})

const tea = 'Likes tea.'
const latex = 'Allergic to latex.'

test.each([
  { meanwhile: 'nothing', stored: tea, edited: 'Likes coffee.', kept: 'Likes coffee.' },
  {
    meanwhile: 'an addition',
    stored: `${tea}\n${latex}`,
    edited: 'Likes coffee.',
    kept: `Likes coffee.\n${latex}`,
  },
  { meanwhile: 'an addition in front', stored: `${latex}\n${tea}`, edited: null, kept: latex },
  {
    meanwhile: 'the end of a line',
    stored: 'Likes tea. No longer, since March.',
    edited: `${tea}\nSpeaks Spanish`,
    kept: 'Likes tea. No longer, since March.\nSpeaks Spanish',
  },
  { meanwhile: 'the same', stored: 'Likes coffee.', edited: 'Likes coffee.', kept: 'Likes coffee.' },
  { meanwhile: 'the first words', shown: null, stored: latex, edited: tea, kept: `${tea}\n${latex}` },
  { meanwhile: 'nothing, and all is deleted', stored: tea, edited: null, kept: null },
])('a memory that saw $meanwhile', ({ stored, edited, kept, ...before }) => {
  expect(layMemory({ memory: stored }, { shown: tea, ...before, edited })).toBe(kept)
})

test.each([
  { was: 'rewritten', stored: latex, edited: 'Likes coffee.', both: `Likes coffee.\n${latex}` },
  {
    was: 'continued in the same line',
    stored: 'Likes tea. No longer, since March.',
    edited: 'Likes tea, green.',
    both: 'Likes tea, green.\nLikes tea. No longer, since March.',
  },
  {
    was: 'filled',
    stored: `${tea}\n${latex}`,
    edited: 'a'.repeat(4_000),
    both: `${'a'.repeat(4_000)}\n${latex}`,
  },
])('a memory that was $was meanwhile is shown with the edited one', ({ stored, edited, both }) => {
  const lay = () => layMemory({ memory: stored }, { shown: tea, edited })
  expect(lay).toThrow(MemoryChangedMeanwhile)
  expect(lay).toThrow(expect.objectContaining({ stored, both }))
})

test('an edit that changed nothing sends nothing', async () => {
  const send = vi.fn(() => Promise.resolve(shown))
  const save = saveEdit({ read: () => Promise.resolve(shown), lay: layFields<typeof shown>, send })
  await save({ place: 7, edit: { shown, edited: { ...shown } } }, (ask) => ask())
  expect(send).not.toHaveBeenCalled()
})
