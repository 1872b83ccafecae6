import { openMeetingViaExtension, useExtensionRequest } from '@/services/browser-extension'
import { takeMeetingUrl } from './remembered-meetings'

/** The clinician joins a meeting from the extension's reminder, which knows no address. */
export function useReminderMeetingOpener() {
  useExtensionRequest('reminderAction', (reminderId) => {
    const url = takeMeetingUrl(reminderId)
    if (url) openMeetingViaExtension(url)
  })
}
