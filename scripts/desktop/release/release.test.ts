/*
 * Checks the decisions of a release build without making one: names, shipped files, required
 * settings and update lists. Several cases start from one shared Mac release and compare returned
 * values. The keyboard hook cases copy real files out of node_modules into temporary folders, so
 * that package has to be installed first.
 */
import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { parseEnv } from 'node:util'
import { expect, test } from 'vitest'
import { environmentFile, findMissingSettings } from './environment-file.ts'
import { shipKeyboardHook, shipKeyboardHookSource } from './keyboard-hook.ts'
import { packagerOptions, shippedFiles } from './packager-options.ts'
import { addToWindowsList, macReleaseList } from './release-lists.ts'
import type { Release } from './release.ts'

const mac: Release = {
  version: '2.3.1',
  channel: 'production',
  scheme: 'halvend',
  platform: 'darwin',
  arch: 'arm64',
  updateSite: 'https://updates.example.com',
}
const folders = { application: '/a', resources: '/r', out: '/o' }

// Any channel but production takes the Dev names, so develop and staging share one application
// name and bundle id. The link scheme comes from the release and not from the channel, so it stays
// halvend in all three rows.
test.each([
  ['production', 'Halvend', 'com.ostrelid.app'],
  ['develop', 'Halvend (Dev)', 'com.ostrelid.app.dev'],
  ['staging', 'Halvend (Dev)', 'com.ostrelid.app.dev'],
])('the %s channel is installed as %s', (channel, name, appBundleId) => {
  const options = packagerOptions({ ...mac, channel }, folders)
  expect(options).toMatchObject({ name, appBundleId, protocols: [{ name, schemes: ['halvend'] }] })
  expect(options.extendInfo.NSAudioCaptureUsageDescription).toMatch(`${name} records system audio so`)
})

test('Windows gets none of the Mac programs', () => {
  const windows = shippedFiles({ platform: 'win32' })
  expect(shippedFiles(mac).filter((name) => !windows.includes(name))).toEqual([
    'system-audio-capture',
    'audio-input-processes',
    'activate-previous-app',
  ])
})

test.each([
  ['darwin', 'arm64'],
  ['darwin', 'x64'],
  ['win32', 'x64'],
  ['win32', 'arm64'],
] as const)('%s on %s gets the keyboard hook made for it, and no other', (platform, arch) => {
  const folder = mkdtempSync(join(tmpdir(), 'application-'))
  shipKeyboardHook({ platform, arch }, folder)
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' })
  // Removed before the expectation, so that a failing one leaves no folder behind.
  rmSync(folder, { recursive: true })
  expect(files.filter((path) => path.endsWith('.node'))).toEqual([
    `node_modules/uiohook-napi/prebuilds/${platform}-${arch}/uiohook-napi.node`,
  ])
})

test('all of the source that the keyboard hook is built from lies beside the application', () => {
  const folder = mkdtempSync(join(tmpdir(), 'resources-'))
  shipKeyboardHookSource(folder)
  const hook = join(folder, 'keyboard-hook')
  // The names come from the shipped build file itself, so a source that a newer package adds is
  // checked too.
  const sources = readFileSync(join(hook, 'binding.gyp'), 'utf8').match(/[\w/]+\.c\b/g) ?? []
  const missing = sources.filter((source) => !existsSync(join(hook, source)))
  rmSync(folder, { recursive: true })
  // Had the pattern matched nothing, the list of missing files would be empty as well; this line
  // keeps the test from passing that way.
  expect(sources).toContain('libuiohook/src/darwin/input_hook.c')
  expect(missing).toEqual([])
  expect(shippedFiles(mac)).toContain('keyboard-hook')
})

test('the shell finds its channel, links and update site in its environment file', () => {
  // The comparison below is exact: SECRET is given here but must not reach the file, which ships
  // with the application.
  const text = environmentFile(mac, { WEB_LOGIN_URL: 'https://app.example.com/#/login', SECRET: 'x' })
  expect(parseEnv(text)).toEqual({
    APP_CHANNEL: 'production',
    DEEP_LINK_SCHEME: 'halvend',
    BUILD_TARGET: 'mac',
    UPDATE_SITE_URL: 'https://updates.example.com',
    WEB_LOGIN_URL: 'https://app.example.com/#/login',
  })
})

// In the second row app.example.com/login has no scheme in front and counts as missing although it
// is given. The platform is win32, so the published row asks for no Mac signing.
test.each([
  ['develop', false, {}, []],
  ['production', false, { WEB_LOGIN_URL: 'app.example.com/login' }, ['WEB_LOGIN_URL', 'SUPPORT_URL']],
  ['develop', true, { UPDATE_BUCKET: 'updates' }, ['UPDATE_SITE_URL']],
])('a release of the %s channel, published: %s, with %j needs %j', (channel, isPublished, given, missing) => {
  expect(findMissingSettings({ channel, platform: 'win32' }, isPublished, given)).toEqual(missing)
})

test('what is published for Macs is signed and notarized', () => {
  const missing = findMissingSettings({ channel: 'develop', platform: 'darwin' }, true, {
    UPDATE_SITE_URL: 'https://updates.example.com',
    UPDATE_BUCKET: 'updates',
  })
  expect(missing).toEqual(['MAC_SIGNING_IDENTITY', 'MAC_NOTARY_PROFILE'])
})

test('installed Macs find the newest archive in the folder that they look into', () => {
  const list = macReleaseList(mac, new Date('2026-12-30T10:00:00Z'))
  expect(list.currentRelease).toBe('2.3.1')
  expect(list.releases[0]?.updateTo.url).toBe(
    'https://updates.example.com/updates/darwin/arm64/Halvend-darwin-arm64-2.3.1.zip',
  )
})

test('a Windows release stands behind those before it, once however often it is published', () => {
  // Lines are matched by file name, their second field: B1 and B2 both name the 2.3.1 package, so
  // the new line replaces the old one. The CRLF endings of the published list come out as plain
  // line feeds.
  const published = 'A1 Vendral-2.3.0-full.nupkg 10\r\nB1 Vendral-2.3.1-full.nupkg 11\r\n'
  expect(addToWindowsList(published, 'B2 Vendral-2.3.1-full.nupkg 12\n')).toBe(
    'A1 Vendral-2.3.0-full.nupkg 10\nB2 Vendral-2.3.1-full.nupkg 12',
  )
})
