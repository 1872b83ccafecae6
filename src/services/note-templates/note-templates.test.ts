import { expect, test } from 'vitest'
import { fakeBackend } from '@/config/testing/fake-backend'
import { queryClient } from '@/config/queries/query-client'
import { noteTemplatesApi } from './api'
import { NOTE_TEMPLATE_MAX_SECTIONS } from './limits'
import { templateQueries } from './queries'
import { noteTemplateSchema } from './records'
import { templateFormSchema } from './template-form'

const stored = {
  id: 4,
  name: 'SOAP',
  description: null,
  is_system: false,
  scope: 'personal',
  user_id: 1,
  sections: [
    { id: 2, name: 'Plan', instructions: null, sort_order: 2 },
    { id: 1, name: 'Subjective', instructions: 'In their words', sort_order: 1 },
  ],
  created_at: '2031-05-04T09:30:00.000Z',
  updated_at: '2031-05-04T09:30:00.000Z',
}

test('a template of an unknown scope fails the whole list', async () => {
  fakeBackend(() => ({ data: [stored] }))
  expect(await queryClient.fetchQuery(templateQueries.list)).toHaveLength(1)
  fakeBackend(() => ({ data: [stored, { ...stored, scope: 'world' }] }))
  await expect(queryClient.fetchQuery({ ...templateQueries.list, staleTime: 0 })).rejects.toThrow('scope')
})

test('an example note is asked for once, with the sections in order', async () => {
  const requests = fakeBackend(({ on }) => ({
    data: on.startsWith('GET') ? stored : { sections: [], output_language: 'en' },
  }))
  const template = await queryClient.fetchQuery(templateQueries.detail(4))
  await queryClient.fetchQuery(templateQueries.example(template))
  await queryClient.fetchQuery(templateQueries.example(template))
  expect(requests.slice(1)).toEqual([
    {
      on: 'POST note-templates/preview',
      body: {
        sections: [
          { name: 'Subjective', instructions: 'In their words' },
          { name: 'Plan', instructions: null },
        ],
      },
    },
  ])
  expect(noteTemplateSchema.safeParse(template).success).toBe(true)
})

test.each([
  [{ sourceText: 'Subjective' }, { source_text: 'Subjective' }],
  [{ sorvantaModeId: 7 }, { sorvanta_mode_id: 7 }],
])('a draft from %o sends only that', async (source, body) => {
  const requests = fakeBackend(() => ({ data: { name: 'SOAP', description: null, sections: [] } }))
  await noteTemplatesApi.draftTemplate(source)
  expect(requests).toEqual([{ on: 'POST note-templates/draft', body }])
})

const section = { name: 'Plan' }

test.each([
  [{ name: '', sections: [section] }, 'Template name is required.'],
  [{ name: 'SOAP', sections: [] }, 'At least one section is required.'],
  [{ name: 'SOAP', sections: [{ name: 'x'.repeat(256) }] }, 'Section name must be at most 255 characters.'],
  [
    { name: 'SOAP', sections: Array.from({ length: NOTE_TEMPLATE_MAX_SECTIONS + 1 }, () => section) },
    `A template may not have more than ${NOTE_TEMPLATE_MAX_SECTIONS} sections.`,
  ],
])('the form refuses a template with "%s"', (form, message) => {
  expect(
    templateFormSchema()
      .safeParse(form)
      .error?.issues.map((issue) => issue.message),
  ).toEqual([message])
})
