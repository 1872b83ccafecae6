/** What the backend calls an appointment in its reminders, so that no title passes through a push service. */

const PARAM = 'pre_session'
const PATTERN = /^(visit|calendar)-[a-z\d]+$/i

export const visitPushReference = (visitId: number) => `visit-${visitId}`

export async function calendarPushReference(calendarId: string, eventId: string) {
  const digest = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(`${calendarId}\0${eventId}`))
  const hex = Array.from(new Uint8Array(digest), (byte) => byte.toString(16).padStart(2, '0')).join('')
  return `calendar-${hex}`
}

/** The appointment that a reminder's address leads to. */
export function readPreSessionParam(search: string): string | null {
  const reference = new URLSearchParams(search).get(PARAM)
  return reference !== null && PATTERN.test(reference) ? reference : null
}

export function preSessionOpenUrl(pushReference: string) {
  const url = new URL(location.pathname, location.origin)
  url.searchParams.set(PARAM, pushReference)
  return url.href
}
