import { queryOptions } from '@tanstack/react-query'
import { useDomainQuery, type QueryExtras } from '@/config/queries/domain-hooks'
import { createQueryKeys } from '@/config/queries/query-keys'
import { fetchNoteTemplate, fetchNoteTemplates, fetchSorvantaModes, noteTemplatesApi } from './api'
import type { NoteTemplate, SorvantaMode, TemplatePreview } from './records'

export const templateKeys = createQueryKeys('templates', {
  list: null,
  detail: (id: number) => [id],
  'sorvanta-modes': null,
  example: (id: number) => [id],
})

export const templateQueries = {
  list: queryOptions<NoteTemplate[]>({
    queryKey: templateKeys.list,
    queryFn: ({ signal }) => fetchNoteTemplates({ signal }),
  }),
  detail: (id: number) =>
    queryOptions<NoteTemplate>({
      queryKey: templateKeys.detail(id),
      queryFn: ({ signal }) => fetchNoteTemplate(id, { signal }),
    }),
  sorvantaModes: queryOptions<SorvantaMode[]>({
    queryKey: templateKeys['sorvanta-modes'],
    queryFn: ({ signal }) => fetchSorvantaModes({ signal }),
    retry: false,
  }),
  /** Each answer is invented anew, so one is kept for as long as it is in the cache. */
  example: ({ id, sections }: NoteTemplate) =>
    queryOptions<TemplatePreview>({
      queryKey: templateKeys.example(id),
      queryFn: () =>
        noteTemplatesApi.previewTemplate({
          sections: sections
            .toSorted((a, b) => a.sortOrder - b.sortOrder)
            .map(({ instructions, name }) => ({ instructions, name })),
        }),
      staleTime: Infinity,
      retry: false,
    }),
}

export const useNoteTemplatesQuery = (extras?: QueryExtras<NoteTemplate[]>) =>
  useDomainQuery(templateQueries.list, extras)

export const useNoteTemplateQuery = (id: number, extras?: QueryExtras<NoteTemplate>) =>
  useDomainQuery(templateQueries.detail(id), extras)

export const useSorvantaModesQuery = () => useDomainQuery(templateQueries.sorvantaModes)

export const useTemplateExampleQuery = (template: NoteTemplate) =>
  useDomainQuery(templateQueries.example(template))
