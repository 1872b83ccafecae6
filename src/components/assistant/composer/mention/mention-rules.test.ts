import { expect, test } from 'vitest'
import { isMentionOpen } from './mention-state'
import { mentionPopoverPosition } from './mention-popover-position'
import { pickMentionMatch } from './pick-mention-match'

const ana = { id: 1, name: 'Ana Ruiz', birthDate: null }
const anaSoto = { id: 2, name: 'Ana Ruiz Soto', birthDate: null }

test.each([
  ['whoever', [ana], ana],
  [' ana ruiz ', [anaSoto, ana], ana],
  ['ana', [anaSoto, ana], undefined],
  ['ana ruiz', [ana, { ...ana, id: 3 }], undefined],
  ['ana', [], undefined],
])('%j means one of the patients found, or nobody', (typed, patients, meant) => {
  expect(pickMentionMatch(patients, typed)).toEqual(meant)
})

test.each([
  { caretLeft: 550, width: 500, left: 116 },
  { caretLeft: 130, width: 500, left: 30 },
  { caretLeft: 250, width: 300, left: 0 },
])('the list stays within a composer of $width px', ({ caretLeft, width, left }) => {
  const composer = { left: 100, top: 400, width }
  expect(mentionPopoverPosition({ left: caretLeft, top: 420 }, composer)).toEqual({ left, top: 20 })
})

test.each([
  { query: null, isAllowed: true, deadQuery: null, isOpen: false },
  { query: '', isAllowed: true, deadQuery: null, isOpen: true },
  { query: 'ana ru', isAllowed: true, deadQuery: null, isOpen: true },
  { query: 'nobody here', isAllowed: true, deadQuery: 'nobody h', isOpen: false },
  { query: 'nobody', isAllowed: true, deadQuery: 'nobody h', isOpen: true },
  { query: 'ana', isAllowed: false, deadQuery: null, isOpen: true },
  { query: 'home at', isAllowed: false, deadQuery: null, isOpen: false },
])('after "@" and $query the list is open: $isOpen', ({ isOpen, ...trigger }) => {
  expect(isMentionOpen(trigger)).toBe(isOpen)
})
