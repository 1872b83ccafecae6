/** What the backend pushes before a session starts. */
export type Reminder = {
  title: string
  body: string
  openUrl: string
  tag: string
  /** Takes note of "this is not a session"; null when the push names no address of the backend for it. */
  dismissUrl: string | null
}

const DISMISS_PATH_PREFIX = '/api/push/appointments/'

/** Null for a push that is no reminder. */
export function parseReminder(push: string | undefined, apiOrigin: string | null): Reminder | null {
  const data = parseJson(push)
  if (!hasTexts(data, 'title', 'openUrl', 'tag')) return null
  const { title, openUrl, tag } = data
  const body = hasTexts(data, 'body') ? data.body : ''
  const dismissUrl = hasTexts(data, 'dismissUrl') ? resolveDismissUrl(data.dismissUrl, apiOrigin) : null
  return { title, body, openUrl, tag, dismissUrl }
}

export const hasTexts = <Name extends string>(
  data: unknown,
  ...names: Name[]
): data is Record<Name, string> =>
  typeof data === 'object' &&
  data !== null &&
  names.every((name) => typeof Reflect.get(data, name) === 'string')

function resolveDismissUrl(path: string, apiOrigin: string | null): string | null {
  if (apiOrigin === null || !path.startsWith(DISMISS_PATH_PREFIX)) return null
  const { href } = new URL(path, apiOrigin)
  return href.startsWith(apiOrigin + DISMISS_PATH_PREFIX) ? href : null
}

function parseJson(text = ''): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}
