import { useEffect, useEffectEvent } from 'react'
import { toast } from 'sonner'
import { t } from '@/i18n'
import { useDriveAccessRequestStore, useDrivePicker } from '@/services/connectors'

/** Lets files be picked that the assistant may read: when asked, and once access that was asked for is there. */
export function useAddDriveFiles(chatId: number | undefined) {
  const { pick } = useDrivePicker()
  const addDriveFiles = () => void pick().catch(() => toast.error(t('settings.connections.pickerError')))
  // In the desktop application the outcome arrives while this page is open.
  const wantsDriveFiles = useDriveAccessRequestStore(({ isRequested }) => isRequested)
  const continueWithPicking = useEffectEvent(() => {
    if (chatId === undefined && useDriveAccessRequestStore.getState().take()) addDriveFiles()
  })
  useEffect(() => {
    if (wantsDriveFiles) continueWithPicking()
  }, [wantsDriveFiles])
  return addDriveFiles
}
