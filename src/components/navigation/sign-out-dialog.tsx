import { ConfirmDialog } from '@/components/kit/overlays/confirm-dialog'
import { t } from '@/i18n'
import { useLogoutMutation, useSignOut } from '@/services/auth'

type SignOutDialogProps = { open: boolean; onOpenChange: (isOpen: boolean) => void }

export function SignOutDialog(props: SignOutDialogProps) {
  const logout = useLogoutMutation()
  const signOut = useSignOut()
  const leave = async () => {
    // This page forgets the user also when the backend could not be told.
    await logout.mutateAsync().catch(() => {})
    await signOut()
  }
  return (
    <ConfirmDialog
      title={t('logout.areYouSureYouWantToLogout')}
      body={t('logout.logBackInWhenever')}
      keepLabel={t('common.no')}
      confirmLabel={t('common.yes')}
      isPending={logout.isPending}
      onConfirm={() => void leave()}
      {...props}
    />
  )
}
