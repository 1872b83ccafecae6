import { expect, test } from 'vitest'
import { emailOfGoogleCredential } from './google-credential'

test('the e-mail address is read from a credential in any script, and from nothing else', () => {
  const claims = Buffer.from('{"name":"Zoë Łukasz ???>>>","email":"zoë@demo.example"}').toString('base64url')
  expect(claims).toMatch(/[-_]/)
  expect(emailOfGoogleCredential(`head.${claims}.signature`)).toBe('zoë@demo.example')
  expect(emailOfGoogleCredential('opaque')).toBeUndefined()
  expect(emailOfGoogleCredential('a.b.c')).toBeUndefined()
})
