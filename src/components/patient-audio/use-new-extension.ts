import { useEffect, useEffectEvent } from 'react'
import { EXTENSION_OFFER_ENTRY_POINT } from '@/config/analytics/values'
import {
  closeExtensionInstallSilently,
  useBrowserExtensionStatus,
  useExtensionInstallEntryPoint,
} from '@/services/browser-extension'
import { useRequestStore, waitForCallTab } from '@/services/patient-audio'

/** Whoever installs the extension while a session waits for its call goes on with the extension at once. */
export function useNewExtension() {
  const { isInstalled } = useBrowserExtensionStatus()
  const isOffered = useExtensionInstallEntryPoint() === EXTENSION_OFFER_ENTRY_POINT.TELEHEALTH
  const goOn = useEffectEvent(() => {
    const { request } = useRequestStore.getState()
    if (request?.dialog !== 'share' && request?.dialog !== 'choice') return
    closeExtensionInstallSilently()
    if (!request.isCapturing) void waitForCallTab(request)
  })
  useEffect(() => {
    if (isInstalled && isOffered) goOn()
  }, [isInstalled, isOffered])
}
