import { useIdentifyUser } from '@/services/analytics'
import {
  useDesktopRemindersSync,
  usePreSessionReminders,
  useStartableVisitsSync,
} from '@/services/appointments'
import { useAttributionTouch } from '@/services/attribution'
import { useExtensionMessageRouter, useNotchRequests } from '@/services/live-session'
import { useGoneDefaultTemplateNotice } from '@/services/note-templates'
import { useOnboardingFinishedReport, useRecordFirstMicrophoneGrant } from '@/services/onboarding'
import { usePushSubscriptionSync } from '@/services/push'
import { useSupportChatIdentity } from '@/services/support-chat'
import { useFinishForOtherWindows } from '@/services/unfinished-work'
import { useCanRecordSessions } from '@/services/teams'
import { useTimezoneSync } from '@/services/users'
import { useMayRecord } from '@/services/workspace'
import { useLiveSessionWork } from './use-live-session-work'

/**
 * What runs behind every signed-in page, from the first one until the sign-out. A new hook goes to its place in
 * this order: who the user is, the visit being recorded, the microphone.
 */
export function BackgroundWork({ showsAppShell }: { showsAppShell: boolean }) {
  const mayRecord = useMayRecord()
  const canRecord = useCanRecordSessions()
  useIdentifyUser()
  // The navigation has an entry for the support.
  useSupportChatIdentity(showsAppShell)
  useAttributionTouch()
  useOnboardingFinishedReport()
  useTimezoneSync()
  useFinishForOtherWindows()
  useGoneDefaultTemplateNotice()
  useLiveSessionWork()
  useRecordFirstMicrophoneGrant()
  usePushSubscriptionSync(mayRecord)
  useStartableVisitsSync(mayRecord)
  return (
    <>
      {mayRecord && <SessionOffers />}
      {(mayRecord || !canRecord) && <ExtensionLink />}
    </>
  )
}

/** The extension offers sessions by itself, unless it hears that this clinician's role has none. */
function ExtensionLink() {
  useExtensionMessageRouter()
  return null
}

/** Whatever reminds of sessions or starts them: the desktop application, its widget and the browser. */
function SessionOffers() {
  useNotchRequests()
  useDesktopRemindersSync()
  usePreSessionReminders()
  return null
}
