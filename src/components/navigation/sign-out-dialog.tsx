import { ConfirmDialog } from '@/components/kit/confirm-dialog'
import { t } from '@/i18n'
import { useLogoutMutation, useSignOut } from '@/services/auth'

type SignOutDialogProps = { open: boolean; onOpenChange: (isOpen: boolean) => void }

export function SignOutDialog(props: SignOutDialogProps) {
  const logout = useLogoutMutation()
  const signOut = useSignOut()
  return (
    <ConfirmDialog
      title={t('logout.areYouSureYouWantToLogout')}
      body={t('logout.logBackInWhenever')}
      keepLabel={t('common.no')}
      confirmLabel={t('common.yes')}
      isPending={logout.isPending}
      // Also when the backend could not be told: this page forgets the user either way.
      onConfirm={() => logout.mutate(undefined, { onSettled: signOut })}
      {...props}
    />
  )
}
