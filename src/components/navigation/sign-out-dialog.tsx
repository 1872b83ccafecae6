import { useMutation } from '@tanstack/react-query'
import { ConfirmDialog } from '@/components/kit/overlays/confirm-dialog'
import { t } from '@/i18n'
import { saveBeforeSignOut, useLogoutMutation, useSignOut } from '@/services/auth'

type SignOutDialogProps = { open: boolean; onOpenChange: (isOpen: boolean) => void }

/** When not everything could be saved it says so, and a second press signs out all the same. */
export function SignOutDialog({ open, onOpenChange }: SignOutDialogProps) {
  const saving = useMutation({ mutationFn: saveBeforeSignOut })
  const logout = useLogoutMutation({ savesFirst: false })
  const signOut = useSignOut()
  const isWarned = saving.data === 'unsaved'

  const leave = async () => {
    if (!isWarned && (await saving.mutateAsync()) === 'unsaved') return
    // This page forgets the user also when the backend could not be told.
    await logout.mutateAsync().catch(() => {})
    await signOut()
  }
  const changeOpen = (isOpen: boolean) => {
    saving.reset()
    onOpenChange(isOpen)
  }
  return (
    <ConfirmDialog
      title={t('logout.areYouSureYouWantToLogout')}
      body={isWarned ? <span role="alert">{t('logout.unsavedWork')}</span> : t('logout.logBackInWhenever')}
      keepLabel={t('common.no')}
      confirmLabel={t('common.yes')}
      isPending={saving.isPending || logout.isPending}
      onConfirm={() => void leave()}
      open={open}
      onOpenChange={changeOpen}
    />
  )
}
