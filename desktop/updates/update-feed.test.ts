import { expect, test } from 'vitest'
import { classifyUpdateError } from './classify-update-error'
import { getUpdateFeed } from './update-feed'

const app = { getVersion: () => '2.3.1', isPackaged: true }
const env = { UPDATE_SITE_URL: 'https://updates.example', BUILD_TARGET: 'win' }

test('each system has its own list of releases', () => {
  expect(getUpdateFeed({ platform: 'darwin', arch: 'arm64', env }, app)).toMatchObject({
    clientOptions: {
      url: 'https://updates.example/updates/darwin/arm64/RELEASES.json',
      headers: { 'User-Agent': 'HalvendScribe/2.3.1 (darwin: arm64)' },
      serverType: 'json',
    },
  })
  expect(getUpdateFeed({ platform: 'win32', arch: 'x64', env }, app)).toMatchObject({
    clientOptions: { url: 'https://updates.example/updates/win32/x64' },
    releaseListUrl: 'https://updates.example/updates/win32/x64/RELEASES',
  })
})

test.each([
  { BUILD_TARGET: 'store' },
  { NODE_ENV: 'development' },
  { UPDATE_SITE_URL: undefined },
  { UPDATE_SITE_URL: 'http://updates.example' },
])('%o does not update itself', (other) => {
  expect(getUpdateFeed({ platform: 'win32', arch: 'x64', env: { ...env, ...other } }, app)).toBeNull()
})

test.each([
  ['darwin', '{"currentRelease":"v2.4.0 (stable)"}', '2.4.0'],
  ['darwin', '{"currentRelease":7}', null],
  ['darwin', 'null', null],
  [
    'win32',
    'A1 Halvend-1.2.0-full.nupkg 9\nB2 Halvend-1.3.0-delta.nupkg 1\nB3 Halvend-1.3.0-full.nupkg 9',
    '1.3.0',
  ],
  ['win32', 'B2 Halvend-1.3.0-delta.nupkg 1', null],
] as const)('on %s the list %s offers %s', (platform, releaseList, version) => {
  const feed = getUpdateFeed({ platform, arch: 'x64', env }, app)
  expect(feed?.readNewestVersion(releaseList)).toBe(version)
})

test.each([
  ['Cannot update while running on a read-only volume.', 'read_only_volume'],
  ['code failed to satisfy specified code requirement(s)', 'code_signature'],
  ['Could Not Connect to the server.', 'network'],
  ['net::ERR_NAME_NOT_RESOLVED', 'network'],
  ['', 'unknown'],
])('"%s" is told as %s', (message, reason) => {
  expect(classifyUpdateError(message)).toBe(reason)
})
