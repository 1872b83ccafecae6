import { useDomainMutation, type MutationExtras } from '@/config/queries/domain-hooks'
import { refresh } from '@/config/queries/query-client'
import { visitMutations } from '../api'
import { visitKeys } from '../queries'
import { storeVisit } from '../refresh'
import type { VisitDetail } from '../visit-detail'

// Each takes the visit's id.

export const useGenerateEnhancedTranscription = () =>
  useDomainMutation(
    visitMutations.generateEnhancedTranscription,
    { refresh: (id) => refresh(visitKeys.detail(id)) },
    { mutationKey: [...visitKeys.all, 'generateEnhancedTranscription'] },
  )

export const useCompleteVisitAudio = (extras?: MutationExtras<VisitDetail, number>) =>
  useDomainMutation(visitMutations.completeVisitAudio, { onSuccess: storeVisit }, extras)

export const useTranscribeAgain = (extras?: MutationExtras<VisitDetail, number>) =>
  useDomainMutation(visitMutations.transcribeAgain, { onSuccess: storeVisit }, extras)
