import { useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Dialog } from '@/components/kit/overlays/dialog'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { t } from '@/i18n'
import { useSignOut } from '@/services/auth'
import {
  isDeleteAccountRefusedError,
  useDeleteAccount,
  type CurrentUser,
  type DeleteAccountReason,
} from '@/services/users'
import { ConfirmationStep, ReasonStep, WarningStep } from './delete-account-steps'

type Step =
  | { name: 'warning' | 'reason' }
  | { name: 'confirmation'; reason: DeleteAccountReason; additionalFeedback?: string }

/** Three steps forward, none back. */
export function DeleteAccountDialog({ user }: { user: CurrentUser }) {
  const [step, setStep] = useState<Step | null>(null)
  const signOut = useSignOut()
  const { mutateAsync: deleteAccount, isPending } = useDeleteAccount({
    onSuccess: () => {
      setStep(null)
      void signOut()
    },
    onError: (error) =>
      notifyToast(
        'error',
        t(
          isDeleteAccountRefusedError(error)
            ? 'settings.deleteAccount.refused'
            : 'settings.deleteAccount.error',
        ),
      ),
  })
  return (
    <Dialog.Root open={step !== null} onOpenChange={(isOpen) => setStep(isOpen ? { name: 'warning' } : null)}>
      <Dialog.Trigger asChild>
        <Button variant="danger" size="sm">
          {t('settings.deleteAccount.button')}
        </Button>
      </Dialog.Trigger>
      <Dialog.Content isDismissible={!isPending}>
        {step?.name === 'warning' && <WarningStep onContinue={() => setStep({ name: 'reason' })} />}
        {step?.name === 'reason' && (
          <ReasonStep onContinue={(reason) => setStep({ name: 'confirmation', ...reason })} />
        )}
        {step?.name === 'confirmation' && (
          <ConfirmationStep
            accountEmail={user.emailAddress}
            isDeleting={isPending}
            onConfirm={() => {
              const { reason, additionalFeedback } = step
              // A failure has been told by then.
              return deleteAccount({ userId: user.id, reason, additionalFeedback }).catch(() => {})
            }}
          />
        )}
      </Dialog.Content>
    </Dialog.Root>
  )
}
