import { parseHttpsUrl } from '../call/call-platforms'

/** Opens a meeting that the application knows of, on whatever platform. */
export async function openMeetingTab(url: string): Promise<void> {
  if (parseHttpsUrl(url)) await chrome.tabs.create({ url })
}
