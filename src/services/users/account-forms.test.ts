import { expect, test } from 'vitest'
import type { z } from 'zod'
import { emailSchema, loginFormSchema, registerFormSchema, resetPasswordFormSchema } from './account-forms'
import { deleteAccountConfirmSchema, deleteAccountFormSchema, profileFormSchema } from './profile-forms'

const GOOD_PASSWORD = 'Secret-pass-1'

const messages = (schema: z.ZodType, value: unknown) =>
  (schema.safeParse(value).error?.issues ?? []).map((issue) => [...issue.path, issue.message].join(': '))

const registration = (change: object) => ({
  fullName: 'Olivia Reyes',
  email: 'owner@demo.example',
  password: GOOD_PASSWORD,
  company: '',
  referral: '',
  termsAccepted: true,
  baaAccepted: true,
  ...change,
})

test.each([
  [{}, []],
  [
    { password: 'abcdefgh' },
    [
      'password: Password must contain at least one uppercase letter.',
      'password: Password must contain at least one special character.',
      'password: Password must contain at least one number.',
    ],
  ],
  [
    { password: `${GOOD_PASSWORD}${'x'.repeat(116)}` },
    ['password: Password must be at most 128 characters.'],
  ],
  [{ fullName: '<b>Ann</b>' }, ['fullName: Please enter a valid Name.']],
  [{ fullName: ' ' }, ['fullName: Name is required.']],
  [{ email: 'anna@gmail' }, ['email: Please enter a valid Email.']],
  [{ termsAccepted: false }, ['termsAccepted: Accept the Terms of Service and Privacy Policy to continue.']],
])('a sign-up with %o says what is wrong', (change, expected) => {
  expect(messages(registerFormSchema(), registration(change))).toEqual(expected)
})

test.each([
  'José Ñandú',
  "Siobhán O'Neill",
  'Zoë O’Brien',
  'Anne-Marie, MD (she)',
  'J. R. Smith 2',
  'علی‌رضا',
  'प्रिया',
])('%s may sign up', (fullName) => {
  expect(messages(registerFormSchema(), registration({ fullName }))).toEqual([])
})

test('what an account has already may be typed again', () => {
  expect(messages(profileFormSchema(), { name: 'Ann & Bo – A/B' })).toEqual([])
  expect(messages(loginFormSchema(), { email: 'anna@clinic', password: 'x' })).toEqual([])
})

test('an address may have 254 characters', () => {
  const domain = `${'d'.repeat(60)}.${'d'.repeat(60)}.${'d'.repeat(60)}.example`
  const ofLength = (length: number) => `${'a'.repeat(length - domain.length - 1)}@${domain}`
  expect(messages(emailSchema(), ofLength(254))).toEqual([])
  expect(messages(emailSchema(), ofLength(255))).toEqual(['Email must be at most 254 characters.'])
})

test('two different new passwords are pointed out once every field is right by itself', () => {
  const form = { token: 't', email: 'owner@demo.example', password: GOOD_PASSWORD, passwordConfirmation: 'x' }
  expect(messages(resetPasswordFormSchema(), form)).toEqual(["passwordConfirmation: Passwords don't match."])
  expect(messages(resetPasswordFormSchema(), { ...form, email: '' })).toEqual([
    'email: Please enter a valid Email.',
  ])
})

test.each([
  [{ reason: 'other', additionalFeedback: '  ' }, ['additionalFeedback: Please tell us a bit more']],
  [{ reason: 'other', additionalFeedback: 'Moving abroad' }, []],
  [{ reason: 'missing_features' }, []],
])('leaving with %o', (form, expected) => {
  expect(messages(deleteAccountFormSchema, form)).toEqual(expected)
})

test('a deletion is confirmed with the own address, however it is typed', () => {
  const schema = deleteAccountConfirmSchema('Owner@demo.example')
  expect(schema.safeParse({ emailAddress: '  OWNER@Demo.example ' }).success).toBe(true)
  expect(schema.safeParse({ emailAddress: 'other@demo.example' }).success).toBe(false)
})
