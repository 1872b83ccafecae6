import { expect, test } from 'vitest'
import { z } from 'zod'
import { formatCount, t } from './index'

test.each([
  ['fills placeholders', t('teams.ready.title', { team: 'Riverside' }), 'Riverside is ready'],
  ['leaves a placeholder without a value', t('teams.ready.title'), '{team} is ready'],
  [
    'takes a value as it is',
    t('teams.ready.title', { team: '<b>{team} $t(common.yes)</b> $&' }),
    '<b>{team} $t(common.yes)</b> $& is ready',
  ],
  [
    'keeps an Arabic or Hebrew name apart from a time',
    t('reminders.popup.subtitle', { name: 'דנה לוי', time: '10:22 AM' }),
    '\u2068דנה לוי\u2069 · 10:22 AM',
  ],
  ['one', t('noteAnnotations.review.summary', { count: 1 }), '1 proposed edit'],
  ['none', t('noteAnnotations.review.summary', { count: 0 }), '0 proposed edits'],
  [
    'a form of its own for none',
    t('teams.payment.sections.team.summary', { team: 'A', count: 0 }),
    'A · just you',
  ],
  ['no plural forms', t('patientFiles.selection.count', { count: 60_000 }), '60000 selected'],
  [
    'first known of a list',
    t(['patientFiles.failure.corrupt', 'patientFiles.failure.unknown']),
    'The file is corrupt.',
  ],
  [
    'last of a list',
    t(['patientFiles.failure.melted', 'patientFiles.failure.unknown']),
    'Something went wrong reading the file.',
  ],
  // @ts-expect-error a key that no table holds
  ['unknown key', t('common.status: none'), 'common.status: none'],
  // @ts-expect-error a group of texts
  ['group', t('common.planCard'), 'common.planCard'],
])('look-up: %s', (_, shown, expected) => {
  expect(shown).toBe(expected)
})

test('a limit without a message of its own says it in the words of the screens', () => {
  const messages = (schema: z.ZodType, value: unknown) =>
    schema.safeParse(value).error?.issues.map((issue) => issue.message)
  expect(messages(z.string().max(1000), 'a'.repeat(1001))).toEqual(['Must be at most 1000 characters long.'])
  expect(messages(z.string().min(2), 'a')).toEqual(['Must be at least 2 characters long.'])
  expect(messages(z.string().min(1), '')).toEqual(['This field is required.'])
  expect(messages(z.number().max(5), 6)).toEqual(['Must be at most 5.'])
  expect(messages(z.array(z.string()).min(1), [])).toEqual(['Must be at least 1.'])
  expect(messages(z.string().max(1, 'Too much'), 'ab')).toEqual(['Too much'])
})

test('counts are grouped', () => {
  expect(formatCount(60_000)).toBe('60,000')
})
