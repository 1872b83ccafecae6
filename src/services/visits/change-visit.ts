import { toast } from 'sonner'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { useDomainMutation, type MutationExtras } from '@/config/queries/domain-hooks'
import { t } from '@/i18n'
import { visitMutations } from './api'
import { visitKeys } from './queries'
import { cancelVisitListQueries, invalidateVisitAfterChange, refresh, storeVisit } from './refresh'
import type { VisitDetail } from './visit-detail'

// Each takes the visit's id. What changes a recording has more to do and lives with the live session.

export const useRestoreVisit = () =>
  useDomainMutation(visitMutations.restore, {
    onSuccess: async (_, id) => {
      track(ANALYTICS_EVENT.SESSION_RESTORED, { visit_id: id })
      await cancelVisitListQueries()
      toast.success(t('trash.restoreSuccess'))
    },
    refresh: invalidateVisitAfterChange,
    onError: () => toast.error(t('trash.restoreError')),
  })

export const useGenerateEnhancedTranscription = () =>
  useDomainMutation(
    visitMutations.generateEnhancedTranscription,
    { refresh: (id) => refresh(visitKeys.detail(id)) },
    { mutationKey: [...visitKeys.all, 'generateEnhancedTranscription'] },
  )

export const useCompleteVisitAudio = (extras?: MutationExtras<VisitDetail, number>) =>
  useDomainMutation(visitMutations.completeVisitAudio, { onSuccess: storeVisit }, extras)
