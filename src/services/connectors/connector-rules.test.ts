import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { isAllowedAuthorizationUrl } from './authorization-address'
import { CONNECTORS_BY_PROVIDER, resolveConnectorCopy } from './connector-config'
import { buildDrivePickUrl, reportDrivePick, waitForDrivePick } from './drive-pick'
import type { ConnectorConnection, ConnectorOverview } from './records'
import { hasFullDriveAccess } from './scopes'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const DRIVE_READONLY = 'https://www.googleapis.com/auth/drive.readonly'

const overview = (...connectors: Partial<ConnectorConnection>[]): ConnectorOverview => ({
  accounts: [],
  connectors: connectors.map((connection) => ({
    connector: 'google_drive',
    provider: 'google',
    status: 'connected',
    lastUsedAt: null,
    ...connection,
  })),
})

test.each([
  ['scopes for the whole drive', overview({ grantedScopes: [DRIVE_READONLY] }), true],
  ['scopes for single files', overview({ grantedScopes: ['drive.file'] }, { connector: 'gmail' }), false],
  ['no scopes, beside Gmail', overview({}, { connector: 'gmail' }), true],
  ['an empty list, beside Gmail', overview({ grantedScopes: [] }, { connector: 'gmail' }), true],
  ['no scopes, without Gmail', overview({}), false],
  ['no overview yet', undefined, undefined],
])('access to the whole drive with %s', (_, connectors, hasAccess) => {
  expect(hasFullDriveAccess(connectors)).toBe(hasAccess)
})

test('the texts of Google Drive follow how far its grant reaches', () => {
  expect(resolveConnectorCopy('google_drive', undefined)).toBeUndefined()
  expect(resolveConnectorCopy('google_drive', true)).toMatchObject({
    copyKey: 'google_drive_whole',
    config: { detailBody: 'about', grantsPermanentFileAccess: false, asksForBaa: true },
  })
  expect(resolveConnectorCopy('gmail', undefined)?.copyKey).toBe('gmail')
  expect(CONNECTORS_BY_PROVIDER).toEqual({
    google: ['google_calendar', 'google_drive', 'gmail'],
    dropbox: ['dropbox'],
  })
})

test.each([
  ['https://accounts.google.com/o/oauth2/auth?x=1', true],
  ['https://www.dropbox.com/oauth2/authorize', true],
  ['http://accounts.google.com/o/oauth2/auth', false],
  ['https://accounts.google.com.evil.example/', false],
  ['https://accounts.google.com@evil.example/', false],
  ['http://localhost:4100/consent/google', true],
  ['/consent/google', false],
])('%s may be opened for consent: %s', (address, isAllowed) => {
  expect(isAllowedAuthorizationUrl(address)).toBe(isAllowed)
})

test('a pick in the system browser comes back to the newest request only', async () => {
  const files = [{ id: 'f1', name: 'Plan.pdf' }]
  const older = waitForDrivePick('older')
  const newer = waitForDrivePick('newer')
  expect(await older).toBeNull()

  reportDrivePick({ requestId: 'older', files: [] })
  reportDrivePick({ requestId: 'newer', files })
  expect(await newer).toEqual(files)

  const forgotten = waitForDrivePick('forgotten')
  vi.advanceTimersByTime(600_000)
  expect(await forgotten).toBeNull()
  expect(new URL(buildDrivePickUrl('a&b', 'r 1')).search).toBe('?code=a%26b&request=r+1')
})
