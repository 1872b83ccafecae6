import { useEffect, useEffectEvent, useSyncExternalStore } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { hasMicPermissionBeenGranted, onMicPermissionGranted } from '@/services/microphone'
import { MIC_GRANT_SOURCE, useMe, useRecordMicPermissionGranted } from '@/services/users'
import { IS_DESKTOP_APP } from '@/utils/client-environment'

/** Whose first grant this page has recorded, or is recording. */
let recordedUserId: number | undefined

/** Notes on the profile when a clinician first let the microphone be used. */
export function useRecordFirstMicrophoneGrant() {
  const { data: user } = useMe()
  const isGranted = useSyncExternalStore(onMicPermissionGranted, hasMicPermissionBeenGranted)
  const { mutate } = useRecordMicPermissionGranted({
    onError: () => {
      recordedUserId = undefined
    },
  })
  const unrecordedUserId = user?.micPermissionGrantedAt === null ? user.id : undefined

  const record = useEffectEvent((userId: number) => {
    if (recordedUserId === userId) return
    recordedUserId = userId
    mutate(IS_DESKTOP_APP ? MIC_GRANT_SOURCE.desktopApp : MIC_GRANT_SOURCE.web)
  })

  useEffect(() => {
    if (unrecordedUserId === undefined) return
    if (isGranted) {
      record(unrecordedUserId)
      return
    }
    // In the desktop application it may have been allowed before this page was opened.
    const noteEarlierGrant = ({ microphone }: { microphone: string }) => {
      if (microphone === 'granted') record(unrecordedUserId)
    }
    desktopBridge()
      ?.checkPermissions()
      .then(noteEarlierGrant, () => {})
  }, [unrecordedUserId, isGranted])
}
