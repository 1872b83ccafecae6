import { useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react'
import {
  BROWSER_EXTENSION_CAPABILITY,
  createExtensionSessionStateLink,
  useBrowserExtensionStatus,
} from '@/services/browser-extension'
import { useLiveVisitStore } from '../live-visit/live-visit-store'
import { readExtensionSession } from './session-state'

type Link = Parameters<typeof createExtensionSessionStateLink>[0]

/** Tells an installed extension of the session of this page, and whether its clinician may have one. */
export function useExtensionLink(mayRecord: boolean, onPush: Link['onPush']) {
  const { isUsable, hasCapability } = useBrowserExtensionStatus()
  // An older extension would go on offering sessions.
  const isConnected = isUsable && (mayRecord || hasCapability(BROWSER_EXTENSION_CAPABILITY.RECORDING_RIGHT))
  const hear = useEffectEvent(onPush)
  const right = useRef(mayRecord)
  const link = useRef<ReturnType<typeof createExtensionSessionStateLink>>(null)

  // At once: a start that this page refuses from now on is answered later than this.
  useLayoutEffect(() => {
    right.current = mayRecord
    link.current?.sessionStateChanged()
  }, [mayRecord])

  useEffect(() => {
    if (!isConnected) return undefined
    const opened = createExtensionSessionStateLink({
      onPush: (push) => hear(push),
      readSessionState: () => ({ ...readExtensionSession(), mayRecord: right.current }),
    })
    const unsubscribe = useLiveVisitStore.subscribe(opened.sessionStateChanged)
    link.current = opened
    return () => {
      link.current = null
      unsubscribe()
      opened.close()
    }
  }, [isConnected])
}
