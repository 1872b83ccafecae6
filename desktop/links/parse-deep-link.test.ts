import { expect, test } from 'vitest'
import { parseDeepLink } from './parse-deep-link'

const files = (count: number, id: unknown = 'f') =>
  encodeURIComponent(JSON.stringify(Array.from({ length: count }, () => ({ id, name: 'Scan.pdf', size: 3 }))))

test.each([
  ['halvend-dev://AUTH?code=abc&state=s', { kind: 'auth', code: 'abc', state: 's' }],
  ['halvend-dev://auth?code=', { kind: 'auth', code: '', state: null }],
  ['halvend-dev://auth', { kind: 'unknown' }],
  ['halvend-dev://open', { kind: 'unknown' }],
  ['halvend-dev://calendar?claim=c1', { kind: 'calendar', claim: 'c1' }],
  ['halvend-dev://calendar?status=ok', { kind: 'calendar', claim: null }],
  ['halvend-dev://connectors?connector=drive&state=s', { kind: 'connector', connector: 'drive', state: 's' }],
  ['halvend-dev://connectors?connector=drive', { kind: 'unknown' }],
  [
    `halvend-dev://drive-picker?request=r&files=${files(1)}`,
    { kind: 'drive_picker', requestId: 'r', files: [{ id: 'f', name: 'Scan.pdf' }] },
  ],
  [
    `halvend-dev://drive-picker?request=r&cancelled=1&files=${files(1)}`,
    { kind: 'drive_picker', requestId: 'r', files: null },
  ],
  [`halvend-dev://drive-picker?request=&files=${files(1)}`, { kind: 'unknown' }],
  [`halvend-dev://drive-picker?request=r&files=${files(26)}`, { kind: 'unknown' }],
  [`halvend-dev://drive-picker?request=r&files=${files(0)}`, { kind: 'unknown' }],
  [`halvend-dev://drive-picker?request=r&files=${files(2, 7)}`, { kind: 'unknown' }],
  ['halvend-dev://drive-picker?request=r&files=[', { kind: 'unknown' }],
  ['halvend://auth?code=abc', null],
  ['halvend-dev', null],
  [['halvend', '--flag', 'halvend-dev://auth?code=abc'], { kind: 'auth', code: 'abc', state: null }],
  [['halvend', 'https://example.org/?to=halvend-dev://auth'], null],
])('%j is %j', (source, link) => {
  expect(parseDeepLink(source, 'halvend-dev')).toEqual(link)
})
