import { useMutation } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { ConfirmDialog } from '@/components/kit/overlays/confirm-dialog'
import { t, type TextKey } from '@/i18n'
import { saveBeforeSignOut, useLogoutMutation, useSignOut } from '@/services/auth'
import { isRecordedInAnyWindow } from '@/services/live-session'
import { workLostBy } from '@/services/unfinished-work'

export type SignOutTarget = {
  /** Where whoever signs in next is led. */
  wayBack?: string
}
type SignOutDialogProps = SignOutTarget & { open: boolean; onOpenChange: (isOpen: boolean) => void }

/** The one way to sign out. When not everything could be saved it says so, and a second press signs out all the same. */
export function SignOutDialog({ open, onOpenChange, wayBack }: SignOutDialogProps) {
  const saving = useMutation({ mutationFn: saveBeforeSignOut })
  const logout = useLogoutMutation()
  const signOut = useSignOut()
  const warning = saving.data && WARNINGS[saving.data]

  const leave = async () => {
    if (!warning && WARNINGS[await saving.mutateAsync()]) return
    // This page forgets the user also when the backend could not be told.
    await logout.mutateAsync().catch(() => {})
    await signOut(wayBack)
  }
  const changeOpen = (isOpen: boolean) => {
    saving.reset()
    onOpenChange(isOpen)
  }
  return (
    <ConfirmDialog
      title={t('logout.areYouSureYouWantToLogout')}
      body={warning ? <span role="alert">{t(warning)}</span> : <Consequences />}
      keepLabel={t('common.no')}
      confirmLabel={t('common.yes')}
      isPending={saving.isPending || logout.isPending}
      onConfirm={() => void leave()}
      open={open}
      onOpenChange={changeOpen}
    />
  )
}

const WARNINGS: Record<Awaited<ReturnType<typeof saveBeforeSignOut>>, TextKey | undefined> = {
  nowhere: undefined,
  here: 'logout.unsavedWork',
  elsewhere: 'logout.unsavedElsewhere',
}

/** What signing out would end or lose, said before it begins. */
function Consequences() {
  const [isRecording, setRecording] = useState(false)
  useEffect(() => void isRecordedInAnyWindow().then(setRecording), [])
  const lost = workLostBy('signingOut').map(({ kind }) =>
    kind === 'file' || kind === 'audio' ? 'files' : 'text',
  )
  const consequences: TextKey[] = [
    ...(isRecording ? (['logout.pausesRecording'] as const) : []),
    ...(lost.includes('text') ? (['logout.losesText'] as const) : []),
    ...(lost.includes('files') ? (['logout.cancelsFiles'] as const) : []),
  ]
  if (consequences.length === 0) return t('logout.logBackInWhenever')
  return consequences.map((key) => t(key)).join(' ')
}
