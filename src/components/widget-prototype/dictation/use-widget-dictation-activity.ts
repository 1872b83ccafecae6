/*
 * Subscribes to the desktop's dictation activity and keeps the latest one, merged with the one
 * before it. Without a bridge it stays idle.
 */
import { useEffect, useState } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { DICTATE_STATE, IDLE_DICTATE_ACTIVITY } from '@desktop/dictate-defaults'
import type { DictateActivity } from '@desktop/bridge-records'

export function useWidgetDictationActivity(): DictateActivity {
  const [activity, setActivity] = useState(IDLE_DICTATE_ACTIVITY)
  useEffect(
    () =>
      desktopBridge()?.onDictateActivityChanged((next) =>
        setActivity((previous) => mergeDictationActivity(previous, next)),
      ),
    [],
  )
  return activity
}

/** A hands-free dictation stays one while its text is written, when no key is latched any more. */
export function mergeDictationActivity(previous: DictateActivity, next: DictateActivity): DictateActivity {
  // Latched listening followed by unlatched transcribing gives latched true, and further
  // transcribing updates keep it. An unlatched done then gives false.
  const isStillHandsFree = next.state === DICTATE_STATE.TRANSCRIBING && previous.latched
  return { ...next, latched: next.latched || isStillHandsFree }
}
