import { AxiosError, AxiosHeaders } from 'axios'
import { expect, test } from 'vitest'
import { loginFailureKind, quillmereLoginErrorKey } from './failures'

function refused(status: number, code: string, fields: Record<string, string[]> = {}) {
  const config = { headers: new AxiosHeaders() }
  const data = { error: { code, message: null, fields } }
  return new AxiosError('Refused', undefined, config, undefined, {
    status,
    data,
    statusText: '',
    headers: {},
    config,
  })
}

test.each([
  ['account_deleted', refused(401, 'account_deleted')],
  ['invalid_credentials', refused(401, 'invalid_credentials')],
  ['validation_failed', refused(422, 'validation_failed', { email: ['Taken.'] })],
  ['captcha_failed', refused(422, 'validation_failed', { captchaToken: ['Missing.'] })],
  ['captcha_failed', refused(422, 'Invalid_turnstile_token_exception')],
  ['rate_limited', refused(429, 'too_many_requests')],
  ['server_error', refused(500, 'server_error')],
  ['server_error', new Error('An answer that does not fit')],
  ['network_error', new AxiosError('Network Error')],
])('usage events call it %s', (kind, error) => {
  expect(loginFailureKind(error)).toBe(kind)
})

test.each([
  ['quillmere_link_expired', 'login.quillmere.linkExpired'],
  ['toString', 'login.quillmere.error'],
])('the partner code %s is said as %s', (code, key) => {
  expect(quillmereLoginErrorKey(refused(409, code))).toBe(key)
})
