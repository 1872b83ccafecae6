import { AxiosError, AxiosHeaders } from 'axios'
import { createFormControl } from 'react-hook-form'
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
    error: answer({ email: ['In use.', 'Too long.'], first_name: ['Enter a name.'] }),
    shown: { email: 'In use.', firstName: 'Enter a name.' },
  },
  {
    failure: 'a row of a list',
    error: answer({ 'sections.0.sort_order': ['Taken.'] }),
    shown: { sections: [{ sortOrder: 'Taken.' }] },
  },
  { failure: 'a field without a message', error: answer({ email: [] }), shown: {} },
  {
    failure: 'a field that the form lacks beside one that it has',
    error: answer({ team_id: ['Unknown.'], email: ['In use.'] }),
    shown: { email: 'In use.', fallback: 'Not saved' },
  },
  { failure: 'no fields', error: answer({}), shown: { fallback: 'Not saved' } },
  {
    failure: 'another body',
    error: refusedWith({ error: { code: 'x', fields: {} } }),
    shown: { fallback: 'Not saved' },
  },
  { failure: 'no answer', error: new AxiosError('Offline'), shown: { fallback: 'Not saved' } },
])('$failure', ({ error, shown }) => {
  const form = createFormControl({
    defaultValues: { email: '', firstName: '', teamId: 1, sections: [{ sortOrder: 1 }] },
  })
  for (const name of ['email', 'firstName', 'sections.0.sortOrder'] as const) form.register(name)
  let fallback: string | undefined
  applyBackendFieldErrors(error, form, 'Not saved', (text) => (fallback = text))
  const messageOf = (name: 'email' | 'firstName' | 'teamId' | 'sections.0.sortOrder') =>
    form.getFieldState(name).error?.message
  const sortOrder = messageOf('sections.0.sortOrder')
  expect({
    email: messageOf('email'),
    firstName: messageOf('firstName'),
    teamId: messageOf('teamId'),
    sections: sortOrder && [{ sortOrder }],
    fallback,
  }).toEqual(shown)
})
