import { onFormGone, typedForms } from '@/components/kit/forms/open-forms'
import { queryClient } from '@/config/queries/query-client'
import { leaveWork, registerUnfinishedWork } from '@/services/unfinished-work'

/** A form that was sent is saved once its request has ended well, whatever its page does then. */
function whereIs(form: ReturnType<typeof typedForms>[number]): 'here' | 'onItsWay' | 'saved' {
  const sentAt = form.sentAt()
  if (sentAt === null) return 'here'
  const requests = queryClient.getMutationCache().getAll()
  // The first one is the form's own; it may take others, and live with their failure.
  const status = requests.find(({ state }) => state.submittedAt >= sentAt)?.state.status
  if (status === 'error') return 'here'
  return status === 'pending' ? 'onItsWay' : 'saved'
}

registerUnfinishedWork({
  kind: 'text',
  isUnfinished: () => typedForms().some((form) => whereIs(form) !== 'saved'),
  isLostBy: (wayOut) => wayOut !== 'leavingPage' || typedForms().some((form) => whereIs(form) === 'here'),
})

onFormGone(leaveWork)
