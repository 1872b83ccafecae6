import { expect, test } from 'vitest'
import { buildBrowserLoginUrl } from './browser-login'

test.each([
  [
    { WEB_LOGIN_URL: 'https://app.example.org/login?client=web&lang=es' },
    'https://app.example.org/login?client=desktop&lang=es',
  ],
  [{ DESKTOP_START_URL: 'http://localhost:4100/' }, 'http://localhost:4100/login?client=desktop'],
  [{}, 'http://localhost:5173/login?client=desktop'],
])('%j signs in at %s', (settings, address) => {
  expect(buildBrowserLoginUrl('s1', settings)).toBe(`${address}&state=s1`)
})
