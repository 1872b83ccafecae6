import { toast } from 'sonner'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { isNotFoundError } from '@/config/backend/api'
import { useDomainMutation, type MutationExtras } from '@/config/queries/domain-hooks'
import { failureText } from '@/config/queries/own-change'
import { queryClient } from '@/config/queries/query-client'
import { t } from '@/i18n'
import { refreshMe } from '@/services/users'
import { findNewTemplate, noteTemplatesApi } from './api'
import { TemplateChangedMeanwhile } from './lay-template'
import { templateKeys } from './queries'
import type { NoteTemplate } from './records'

type Extras<Name extends keyof typeof noteTemplatesApi> = MutationExtras<
  Awaited<ReturnType<(typeof noteTemplatesApi)[Name]>>,
  Parameters<(typeof noteTemplatesApi)[Name]>[0]
>

const refreshList = () => void queryClient.invalidateQueries({ queryKey: templateKeys.list })

const refreshDetails = () => void queryClient.invalidateQueries({ queryKey: templateKeys.detail.all })

function refreshListAndDetails() {
  refreshList()
  refreshDetails()
}

export const useCreateTemplate = (extras?: Extras<'createTemplate'>) =>
  useDomainMutation(
    noteTemplatesApi.createTemplate,
    {
      find: findNewTemplate,
      refresh: refreshList,
      onError: () => toast.error('Failed to create template'),
    },
    extras,
  )

export const useUpdateTemplate = (extras?: Extras<'updateTemplate'>) =>
  useDomainMutation(
    noteTemplatesApi.updateTemplate,
    {
      // Only then: a template that can't be read again would take the place of what was typed.
      onSuccess: ({ id }) => {
        track(ANALYTICS_EVENT.TEMPLATE_UPDATED, { template_id: id })
        refreshDetails()
      },
      refresh: refreshList,
      // What somebody else did to the template the editor shows beside the texts, which says more than a message.
      onError: (error) =>
        error instanceof TemplateChangedMeanwhile ||
        isNotFoundError(error) ||
        toast.error('Failed to update template'),
    },
    extras,
  )

export const useDeleteTemplate = (extras?: Extras<'deleteTemplate'>) =>
  useDomainMutation(
    noteTemplatesApi.deleteTemplate,
    {
      onSuccess: (_, id) => track(ANALYTICS_EVENT.TEMPLATE_DELETED, { template_id: id }),
      refresh: () => {
        refreshListAndDetails()
        // The deleted template may have been the user's default.
        void refreshMe()
      },
      onError: () => toast.error('Failed to delete template'),
    },
    extras,
  )

export const useMoveTemplateToTeam = (extras?: Extras<'moveTemplateToTeam'>) =>
  useDomainMutation(
    noteTemplatesApi.moveTemplateToTeam,
    { refresh: refreshListAndDetails, onError: () => toast.error(t('noteTemplates.team.move.error')) },
    extras,
  )

export const useDuplicateTemplate = (extras?: Extras<'duplicateTemplate'>) =>
  useDomainMutation(
    noteTemplatesApi.duplicateTemplate,
    {
      refresh: refreshList,
      onError: (error) => toast.error(failureText(error, t('noteTemplates.team.duplicate.error'))),
    },
    extras,
  )

/** `onDuplicated` is not called any more once its screen is left. */
export function useDuplicateTemplateAction(onDuplicated?: (copy: NoteTemplate) => void) {
  const { mutate, isPending: isDuplicating } = useDuplicateTemplate({
    onSuccess: ({ name }) => toast.success(t('noteTemplates.team.duplicate.success', { name })),
  })
  return {
    duplicate: ({ id }: Pick<NoteTemplate, 'id'>) => mutate(id, { onSuccess: onDuplicated }),
    isDuplicating,
  }
}

// What became of these three is shown where they were asked for.

export const useShareTemplate = (extras?: Extras<'shareTemplate'>) =>
  useDomainMutation(noteTemplatesApi.shareTemplate, { refresh: refreshList }, extras)

export const useDraftTemplate = (extras?: Extras<'draftTemplate'>) =>
  useDomainMutation(
    noteTemplatesApi.draftTemplate,
    {
      hasOwnLimit: true,
      // The mode that was picked may be gone from the sibling product.
      onError: (_, source) => {
        if ('sorvantaModeId' in source) {
          void queryClient.invalidateQueries({ queryKey: templateKeys['sorvanta-modes'] })
        }
      },
    },
    extras,
  )

export const usePreviewTemplate = () =>
  useDomainMutation(noteTemplatesApi.previewTemplate, { hasOwnLimit: true })
