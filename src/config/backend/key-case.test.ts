import { expect, test } from 'vitest'
import { camelizeKeysExcept, toCamelCaseKeys, toSnakeCaseKeys } from './key-case'

const onlyKey = (record: unknown) => Object.keys(Object(record))[0]

test.each([
  ['user_id', 'userId'],
  ['XMLHttp', 'xmlHttp'],
  ['line_1', 'line1'],
  ['p256dh', 'p256Dh'],
  ['speaker-1', 'speaker1'],
  ["patient's name", 'patientsName'],
  ['a.b/c[d]', 'aBCD'],
  ['niño2', 'niÑO2'],
  ['__proto__', 'proto'],
])('%s becomes %s', (key, name) => {
  expect(onlyKey(toCamelCaseKeys(JSON.parse(JSON.stringify({ [key]: 1 }))))).toBe(name)
})

test.each([
  ['userId', 'user_id'],
  ['line1', 'line_1'],
  ['address2', 'address_2'],
  ['HTMLParser', 'html_parser'],
  ['p256dh', 'p_256_dh'],
])('%s is sent as %s', (key, name) => {
  expect(onlyKey(toSnakeCaseKeys({ [key]: 1 }))).toBe(name)
})

test('keys change at every depth, values never', () => {
  class Visit {
    startDate = new Date(0)
    audioFile = new Blob(['a'])
  }
  const visit = new Visit()
  expect(toSnakeCaseKeys([{ visitList: [visit, null, 'aB'] }])).toEqual([
    { visit_list: [{ start_date: visit.startDate, audio_file: visit.audioFile }, null, 'aB'] },
  ])
})

test('of two keys with one name the later one wins', () => {
  expect(toCamelCaseKeys({ visit_id: 1, visitId: 2 })).toEqual({ visitId: 2 })
})

test('a chart keeps the keys of its data', () => {
  const block = { x_key: 'week_1', series: [{ mime_type: 'a' }] }
  expect(camelizeKeysExcept({ chat_parts: [{ block, part_id: 1 }] }, ['block', 'result_preview'])).toEqual({
    chatParts: [{ block, partId: 1 }],
  })
})
