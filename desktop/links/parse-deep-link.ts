import type { PickedDriveFiles } from '../shared/bridge-records'

export type DeepLink =
  | { kind: 'auth'; code: string; state: string | null }
  | { kind: 'calendar'; claim: string | null }
  | { kind: 'connector'; connector: string; state: string }
  | ({ kind: 'drive_picker' } & PickedDriveFiles)
  /** A link that only brings the application forward. */
  | { kind: 'unknown' }

const MAX_DRIVE_PICKED_FILES = 25
const UNKNOWN: DeepLink = { kind: 'unknown' }

/** Null for what is no link of this application. A launch brings its link among the arguments. */
export function parseDeepLink(source: string | string[], scheme: string): DeepLink | null {
  const link =
    typeof source === 'string' ? source : source.find((argument) => argument.startsWith(`${scheme}://`))
  const url = link === undefined ? null : URL.parse(link)
  if (url?.protocol !== `${scheme}:`) return null
  const query = url.searchParams
  // Browsers leave the host of an unknown scheme as it was written.
  switch (url.hostname.toLowerCase()) {
    case 'auth':
      return readAuth(query)
    case 'calendar':
      return { kind: 'calendar', claim: query.get('claim') }
    case 'connectors':
      return readConnector(query)
    case 'drive-picker':
      return readDrivePick(query)
    default:
      return UNKNOWN
  }
}

function readAuth(query: URLSearchParams): DeepLink {
  const code = query.get('code')
  return code === null ? UNKNOWN : { kind: 'auth', code, state: query.get('state') }
}

function readConnector(query: URLSearchParams): DeepLink {
  const connector = query.get('connector')
  const state = query.get('state')
  return connector === null || state === null ? UNKNOWN : { kind: 'connector', connector, state }
}

function readDrivePick(query: URLSearchParams): DeepLink {
  const requestId = query.get('request')
  if (!requestId) return UNKNOWN
  if (query.get('cancelled') === '1') return { kind: 'drive_picker', requestId, files: null }
  const files = readFiles(query.get('files'))
  return files ? { kind: 'drive_picker', requestId, files } : UNKNOWN
}

function readFiles(text: string | null): PickedDriveFiles['files'] {
  try {
    const entries: unknown = JSON.parse(text ?? '')
    if (!Array.isArray(entries) || entries.length === 0 || entries.length > MAX_DRIVE_PICKED_FILES)
      return null
    const files = entries.filter(isFile).map(({ id, name }) => ({ id, name }))
    return files.length === entries.length ? files : null
  } catch {
    return null
  }
}

const isFile = (entry: unknown): entry is { id: string; name: string } =>
  typeof entry === 'object' &&
  entry !== null &&
  'id' in entry &&
  typeof entry.id === 'string' &&
  'name' in entry &&
  typeof entry.name === 'string'
