import { useBlocker } from '@tanstack/react-router'
import { useEffect } from 'react'
import { ConfirmDialog } from '@/components/kit/overlays/confirm-dialog'
import { useLastPresent } from '@/hooks/use-last-present'
import { t } from '@/i18n'
import { patientAtChatAddress } from '@/services/assistant'
import { LEAVE_TEXTS, mayLeavePage, useLeaveQuestion } from '@/services/unfinished-work'
import './typed-forms'

/** Asks before another page takes the place of one that holds what would go with it. */
export function LeaveGuard() {
  const { question } = useLeaveQuestion()
  const { title, body, confirm } = useLastPresent(question)?.texts ?? LEAVE_TEXTS
  useBlocker({
    shouldBlockFn: async ({ current, next }) => {
      // Files and memory of a patient stand beside their chats, until a chat about somebody else is opened.
      const isSamePatient =
        current.routeId !== '/_private/chat' ||
        next.routeId !== '/_private/chat' ||
        patientAtChatAddress(current.search) === patientAtChatAddress(next.search)
      const isSamePage = current.pathname === next.pathname && isSamePatient
      return !isSamePage && !(await mayLeavePage())
    },
    enableBeforeUnload: false,
  })
  // A session that expires takes the page away under its question. Nobody answers that after the next sign-in.
  useEffect(() => () => useLeaveQuestion.setState({ question: null }), [])
  return (
    <ConfirmDialog
      isDanger
      open={question !== null}
      title={t(title)}
      body={t(body)}
      keepLabel={t('common.cancel')}
      confirmLabel={t(confirm)}
      onOpenChange={(isOpen) => !isOpen && question?.answer(false)}
      onConfirm={() => question?.answer(true)}
    />
  )
}
