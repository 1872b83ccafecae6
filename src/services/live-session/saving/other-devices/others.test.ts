import { expect, test } from 'vitest'
import { nextOthers, type Others, type OthersNews } from './others'

const visitId = 12
const recording: OthersNews = { type: 'read', visitId, isRecording: true }
const silent: OthersNews = { type: 'read', visitId, isRecording: false }
const told = (type: Exclude<OthersNews, { type: 'read' }>['type']): OthersNews => ({
  type,
  visitId,
})

test.each<[string, OthersNews[], Others['status']]>([
  [
    'is asked to save until it has answered, whatever is read',
    [recording, told('asked'), silent, told('cameBack')],
    'asked',
  ],
  ['has saved', [recording, told('asked'), told('saved')], 'silent'],
  [
    'has not answered, and may still save after the session has gone on here',
    [told('asked'), told('unanswered'), { type: 'listeningHere' }, { type: 'recordedHere' }],
    'owing',
  ],
  ['takes over before its first save', [told('tookOver'), silent], 'takingOver'],
  [
    'has ended that session, and records the next one',
    [told('tookOver'), { type: 'read', visitId: visitId + 1, isRecording: true }],
    'recording',
  ],
  ['has recorded until the session went on here', [recording, { type: 'listeningHere' }], 'silent'],
])('another device %s', (_, news, status) => {
  const others = news.reduce<Others>((known, each) => nextOthers(known, each, 0), { status: 'silent' })
  expect(others.status).toBe(status)
  // Nobody owes or takes over for ever, and a clock that was set back changes nothing about that.
  const later = [60_000, -60_000].map((now) => nextOthers(others, silent, now).status)
  expect(later).toEqual(status === 'asked' ? ['asked', 'asked'] : ['silent', 'silent'])
})

test('whoever brings late words can be asked for more as long as the other device may do so', () => {
  const after = (news: [OthersNews, number][]) =>
    news.reduce<Others>((known, [each, now]) => nextOthers(known, each, now), { status: 'silent' }).status
  const noticed: [OthersNews, number] = [told('cameBack'), 42_000]
  const brought: [OthersNews, number][] = [
    [told('tookOver'), 0],
    [told('hasOurWords'), 40_000],
  ]
  const asAsked = 66_000
  expect([after([noticed, [silent, asAsked]]), after([...brought, [silent, asAsked]])]).toEqual([
    'owing',
    'takingOver',
  ])
})
