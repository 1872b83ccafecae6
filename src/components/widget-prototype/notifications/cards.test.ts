/*
 * Checks the tone, text and lifetime of session cards, and where a card hangs for a given edge and
 * pill mode.
 */
import { expect, test } from 'vitest'
import type { SessionAlertType } from '@/services/notifications'
import { getCardAnchorPosition } from './card-anchor-position'
import { toCardModel } from './card-model'

/**
 * The long body is there to be replaced: session cards take their text from the notification type
 * and, if given, the limit.
 */
const ofSession = (notificationType: SessionAlertType, limit?: string) => {
  const card = { id: notificationType, sound: true, notificationType, title: 'Session', body: 'Long', limit }
  const { tone, body, lingerMs } = toCardModel({ ...card, kind: 'session' }, new Date())
  return [tone, body, lingerMs]
}

// A lingerMs of null means that the card does not leave by itself.
test('a card about the session says in one line what happened, and stays when something is wrong', () => {
  expect([
    ofSession('sessionAutoClosed', '2 hours'),
    ofSession('sessionAutoClosed'),
    ofSession('sessionSaveError'),
  ]).toEqual([
    ['info', 'It hit its limit of 2 hours. The recording is saved.', 30_000],
    ['info', 'It hit its time limit. The recording is saved.', 30_000],
    ['critical', 'Paused. Keep the app open or unsaved work will be lost.', null],
  ])
})

test('a card hangs beside the pill, and beyond the zone that opens the stack', () => {
  // In idle the zone decides: 32 at the bottom, and 32 + 8 = 40 at the left, where the gap is
  // added. In the other modes the zone is 0, so 48 is the pill's inset and thickness, together 40,
  // plus the gap of 8.
  expect([
    getCardAnchorPosition('left', 'idle', false),
    getCardAnchorPosition('right', 'recording', true),
    getCardAnchorPosition('bottom', 'idle', false),
    getCardAnchorPosition('bottom', 'handsFree', true),
  ]).toEqual([
    { left: 40, top: 16 },
    { right: 48, top: 42 },
    { bottom: 32, left: 16 },
    { bottom: 48, left: 30 },
  ])
})
