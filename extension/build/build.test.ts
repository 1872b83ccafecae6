/*
 * Checks what a build accepts as the application's address and what the manifest makes of it.
 * Accepted addresses are reduced to their origin, and others must stop the build with a message
 * that names the problem. The last test ties the manifest's key to the id that the web application
 * is configured with.
 */
import { createHash } from 'node:crypto'
import { expect, test } from 'vitest'
import { env } from '@/config/environment/env'
import { readAppOrigin } from './app-origin.ts'
import { builtManifest } from './built-manifest.ts'

const appOrigin = 'https://app.example.com'

test.each([
  ['https://app.example.com/app/', false, appOrigin],
  ['http://localhost:4100', false, 'http://localhost:4100'],
  ['', true, 'http://localhost:5173'],
])('an extension for %j (development: %s) serves %s', (address, isForDevelopment, origin) => {
  expect(readAppOrigin(address, isForDevelopment)).toBe(origin)
})

// The last row shows that plain http is granted to the name localhost, not to the loopback
// address.
test.each([
  [undefined, 'HALVEND_APP_URL is required'],
  ['app.example.com', 'HALVEND_APP_URL is not a URL: app.example.com'],
  ['http://app.example.com', 'HALVEND_APP_URL must use https outside localhost: http://app.example.com'],
  ['http://127.0.0.1:4100', 'HALVEND_APP_URL must use https'],
])('no extension is built for %j', (address, problem) => {
  expect(() => readAppOrigin(address, false)).toThrow(problem)
})

test('only the pages it was built for may talk to the extension, and the store gives it a key', () => {
  expect(builtManifest({ appOrigin }).externally_connectable).toEqual({ matches: [`${appOrigin}/*`] })
  expect(builtManifest({ appOrigin, isForStore: true, name: 'Halvend Beta' })).toMatchObject({
    name: 'Halvend Beta',
    action: { default_title: 'Halvend Beta' },
  })
  expect(builtManifest({ appOrigin, isForStore: true })).not.toHaveProperty('key')
})

test("pages address the extension that the manifest's key makes", () => {
  const { key = '' } = builtManifest({ appOrigin })
  // Chrome makes an id from the first 32 hex digits of the SHA-256 of the decoded key, writing the
  // digits 0 to f as the letters a to p: a digit 'a' is 10, and 97 + 10 gives 'k'. Changing the
  // key therefore means changing the configured id.
  const hash = createHash('sha256').update(Buffer.from(key, 'base64')).digest('hex').slice(0, 32)
  const id = hash.replace(/./g, (digit) => String.fromCharCode(97 + Number.parseInt(digit, 16)))
  expect(env.BROWSER_EXTENSION_ID).toBe(id)
})
