import { useIdentifyUser } from '@/services/analytics'
import {
  useDesktopRemindersSync,
  usePreSessionReminders,
  useStartableVisitsSync,
} from '@/services/appointments'
import { useAttributionTouch } from '@/services/attribution'
import { useExtensionMessageRouter } from '@/services/live-session'
import { useOnboardingFinishedReport, useRecordFirstMicrophoneGrant } from '@/services/onboarding'
import { usePushSubscriptionSync } from '@/services/push'
import { useSupportChatIdentity } from '@/services/support-chat'
import { useFollowWorkspace } from '@/services/teams'
import { useFinishForOtherWindows } from '@/services/unfinished-work'
import { useTimezoneSync } from '@/services/users'
import { useLiveSessionWork } from './use-live-session-work'

/**
 * What runs behind every signed-in page, from the first one until the sign-out. A new hook goes to its place in
 * this order: who the user is, the visit being recorded, reminders, the browser extension, the microphone.
 */
export function BackgroundWork({ showsAppShell }: { showsAppShell: boolean }) {
  useIdentifyUser()
  useFollowWorkspace()
  // The navigation has an entry for the support.
  useSupportChatIdentity(showsAppShell)
  useAttributionTouch()
  useOnboardingFinishedReport()
  useTimezoneSync()
  useFinishForOtherWindows()
  useLiveSessionWork()
  useDesktopRemindersSync()
  useStartableVisitsSync()
  usePreSessionReminders()
  usePushSubscriptionSync()
  useExtensionMessageRouter()
  useRecordFirstMicrophoneGrant()
  return null
}
