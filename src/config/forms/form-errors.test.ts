import { AxiosError, AxiosHeaders } from 'axios'
import { expect, test } from 'vitest'
import { applyBackendFieldErrors } from './form-errors'

function refusedWith(data: unknown) {
  const config = { headers: new AxiosHeaders() }
  return new AxiosError('Refused', undefined, config, null, {
    status: 422,
    statusText: '',
    headers: {},
    data,
    config,
  })
}

const answer = (fields: unknown) =>
  refusedWith({ error: { code: 'validation_failed', message: null, fields } })

test.each([
  {
    failure: 'messages for two fields',
    error: answer({ email: ['In use.', 'Too long.'], name: ['Enter a name.'] }),
    shown: ['email: In use. (focused)', 'name: Enter a name.'],
  },
  { failure: 'a field without a message', error: answer({ email: [] }), shown: [] },
  { failure: 'no fields', error: answer({}), shown: ['Not saved'] },
  { failure: 'another body', error: refusedWith({ error: { code: 'x', fields: {} } }), shown: ['Not saved'] },
  { failure: 'no answer', error: new AxiosError('Offline'), shown: ['Not saved'] },
])('$failure', ({ error, shown }) => {
  const seen: string[] = []
  applyBackendFieldErrors(
    error,
    (field, { message }, options) =>
      seen.push(`${field}: ${message}${options?.shouldFocus ? ' (focused)' : ''}`),
    'Not saved',
    (text) => seen.push(text),
  )
  expect(seen).toEqual(shown)
})
