import { expect, test } from 'vitest'
import { teamSetupFormSchema } from './team-forms'

const OWN = "That's your own email. You're already on the team."
const TWICE = 'This email is already on the list.'
const invalid = 'Please enter a valid Email.'

test.each<[string, string[], [path: string, message: string][]]>([
  ['one address in two spellings', ['Ana@clinic.example', '', 'ana@CLINIC.example'], [['2.email', TWICE]]],
  [
    'the owner, twice',
    ['OWNER@clinic.example', 'owner@clinic.example'],
    [
      ['0.email', OWN],
      ['1.email', OWN],
    ],
  ],
  ['no address at all', ['ana', ''], [['0.email', invalid]]],
])('a team does not invite %s', (_, emails, refused) => {
  const invitations = emails.map((email) => ({ email, role: 'clinician' }))
  const form = teamSetupFormSchema('owner@clinic.example').safeParse({ name: ' Riverside ', invitations })
  const issues = form.error?.issues ?? []
  expect(issues.map(({ path, message }) => [path.slice(1).join('.'), message])).toEqual(refused)
})

test('a team needs a name, and may invite nobody', () => {
  const setup = teamSetupFormSchema()
  expect(setup.parse({ name: ' Riverside ', invitations: [] }).name).toBe('Riverside')
  expect(setup.safeParse({ name: '  ', invitations: [] }).error?.issues[0]?.message).toBe(
    "Add the team's name to continue.",
  )
})
