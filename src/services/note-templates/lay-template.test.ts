import { expect, test } from 'vitest'
import { layTemplate, TemplateChangedMeanwhile } from './lay-template'

const section = (id: number | undefined, name: string, instructions: string | null = null) => ({
  id,
  name,
  instructions,
  sortOrder: 1,
})
const plan = section(1, 'Plan', 'Short.')
const history = section(2, 'History')
const template = (...sections: ReturnType<typeof section>[]) => ({
  name: 'Visit',
  description: null,
  sections,
})
const shown = template(plan, history)

const textsOf = ({ sections }: ReturnType<typeof layTemplate>) =>
  sections.map(({ id, name, instructions }) => [id, name, instructions ?? ''].join(' '))

test.each([
  {
    meanwhile: 'another section was changed',
    stored: template(plan, section(2, 'History', 'Long.')),
    edited: template(section(1, 'Plan', 'Three lines.'), history),
    saved: ['1 Plan Three lines.', '2 History Long.'],
  },
  {
    meanwhile: 'sections were added and deleted',
    stored: template(plan, section(3, 'Labs')),
    edited: template(section(1, 'Plan', 'Three lines.'), history, section(undefined, 'Letter')),
    saved: ['1 Plan Three lines.', ' Letter ', '3 Labs '],
  },
  {
    meanwhile: 'the changed section was deleted',
    stored: template(history),
    edited: template(section(1, 'Plan', 'Three lines.'), history),
    saved: [' Plan Three lines.', '2 History '],
  },
  {
    meanwhile: 'the changed section was deleted, then saved anew, and its answer lost,',
    stored: template(section(3, 'Plan', 'Three lines.'), history),
    edited: template(section(1, 'Plan', 'Three lines.'), history),
    saved: ['3 Plan Three lines.', '2 History '],
  },
  {
    meanwhile: 'the same was saved, and its answer lost,',
    stored: template(plan, section(3, 'Letter'), history),
    edited: template(plan, section(undefined, 'Letter'), section(undefined, 'Labs'), history),
    saved: ['1 Plan Short.', '3 Letter ', ' Labs ', '2 History '],
  },
])('a template in which $meanwhile keeps both changes', ({ stored, edited, saved }) => {
  expect(textsOf(layTemplate(stored, { shown, edited }))).toEqual(saved)
})

test('a section that one deletes while another rewrites it is shown again, and can be deleted then', () => {
  const stored = template(section(1, 'Plan', 'With doses.'), history)
  const edited = template(history)
  const both = template(history, { ...section(1, 'Plan', 'With doses.'), sortOrder: 2 })
  expect(() => layTemplate(stored, { shown, edited })).toThrow(expect.objectContaining({ stored, both }))
  expect(layTemplate(stored, { shown: stored, edited })).toEqual(edited)
})

test('instructions that both changed are both shown before anything is sent', () => {
  const stored = template(section(1, 'Plan', 'With doses.'), history)
  const lay = () =>
    layTemplate(stored, { shown, edited: template(section(1, 'Plan', 'Three lines.'), history) })
  expect(lay).toThrow(TemplateChangedMeanwhile)
  const both = template(section(1, 'Plan', 'Three lines.\nWith doses.'), { ...history, sortOrder: 2 })
  expect(lay).toThrow(expect.objectContaining({ stored, both }))
})
