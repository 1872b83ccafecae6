const AFTER_START_MS = 300_000

/**
 * Addresses of meetings that the browser extension may be asked to open from its reminder. It only gets an identifier:
 * the address stays in this page until it is taken, or until the meeting has begun without it.
 */
const meetings = new Map<string, { url: string; expiry: ReturnType<typeof setTimeout> }>()

export function rememberMeetingUrl(url: string, startMs: number): string {
  const id = crypto.randomUUID()
  const expiry = setTimeout(() => meetings.delete(id), Math.max(0, startMs + AFTER_START_MS - Date.now()))
  meetings.set(id, { url, expiry })
  return id
}

export function takeMeetingUrl(id: string): string | null {
  const meeting = meetings.get(id)
  clearTimeout(meeting?.expiry)
  meetings.delete(id)
  return meeting?.url ?? null
}
