/*
 * Checks that only the exact authorization address on the given origin passes, and that it
 * survives the trip through the query of the continue page.
 */
import { expect, test } from 'vitest'
import { buildConnectContinuePath, resolveAuthorizeUrl } from './authorize-address'

const API = 'https://api.halvend.example'

test.each([`${API}/oauth/authorize?client_id=claude&state=a%20b`, `${API}/oauth/authorize`])(
  '%s is the way back to the assistant',
  (address) => {
    expect(resolveAuthorizeUrl(address, API)).toBe(address)
    // The first address has an `&` of its own; without encoding, `state` would come out as a
    // second parameter.
    const { searchParams } = new URL(buildConnectContinuePath(address), API)
    expect([...searchParams]).toEqual([['return_to', address]])
  },
)

// The address with `someone@` has the same origin as the API, since an origin leaves out the user
// name.
test.each([
  undefined,
  '/oauth/authorize',
  `${API}/oauth/authorize/`,
  `${API}/oauth/authorizes`,
  `${API}.evil.example/oauth/authorize`,
  'https://someone@api.halvend.example/oauth/authorize',
  'javascript:alert(1)',
])('%s leads nowhere', (address) => {
  expect(resolveAuthorizeUrl(address, API)).toBeUndefined()
})
