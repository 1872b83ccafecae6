import { expect, test } from 'vitest'
import { mergeTexts } from './merge-lines'

const BEFORE = 'Metoprolol 50 mg\nSleeps well.\nRest.'

test.each<[what: string, mine: string, theirs: string, merged: string, isDisputed: boolean]>([
  [
    'a dose and an allergy from elsewhere stay when one word is typed here',
    'Metoprolol 50 mg\nSleeps very well.\nRest.',
    'Metoprolol 100 mg\nSleeps well.\nRest.\nAllergic to penicillin',
    'Metoprolol 100 mg\nSleeps very well.\nRest.\nAllergic to penicillin',
    false,
  ],
  [
    'a line that both changed stands twice',
    'Metoprolol 50 mg at night\nSleeps well.\nRest.',
    'Metoprolol 100 mg\nSleeps well.\nRest.',
    'Metoprolol 50 mg at night\nMetoprolol 100 mg\nSleeps well.\nRest.',
    true,
  ],
  [
    'a line that is deleted here stays when it was changed there',
    'Sleeps well.\nRest.',
    'Metoprolol 100 mg\nSleeps well.\nRest.',
    'Metoprolol 100 mg\nSleeps well.\nRest.',
    true,
  ],
  [
    'what both changed alike stands once, and what both added stands together',
    'Metoprolol 25 mg\nSleeps well.\nRest.\nWalks.',
    'Metoprolol 25 mg\nSleeps well.\nRest.\nSwims.',
    'Metoprolol 25 mg\nSleeps well.\nRest.\nWalks.\nSwims.',
    false,
  ],
  [
    'a line that both added stands once, also where one of them has deleted the line beside it',
    'Metoprolol 50 mg\nSleeps well.\nWalks.',
    'Metoprolol 50 mg\nSleeps well.\nRest.\nWalks.',
    'Metoprolol 50 mg\nSleeps well.\nWalks.',
    false,
  ],
  [
    'rewritten lines keep their places',
    'One\nTwo\nThree\nFour',
    'Metoprolol 50 mg\nSleeps badly.\nRest.',
    'One\nTwo\nSleeps badly.\nThree\nFour',
    true,
  ],
  [
    'values stay below their names',
    'Vision\nLeft eye\n0.8\nRight eye\n1.0',
    'Vision\nLeft eye\n0.5\nRight eye\n0.8',
    'Vision\nLeft eye\n0.8\n0.5\nRight eye\n1.0\n0.8',
    true,
  ],
])('%s', (_what, mine, theirs, text, isDisputed) => {
  expect(mergeTexts(BEFORE, mine, theirs)).toEqual({ text, isDisputed })
})

test('a text that was blank holds what both wrote', () => {
  expect(mergeTexts('', 'Left:\n\n0.8', 'Right:\n\n1.0')).toEqual({
    text: 'Left:\n\n0.8\nRight:\n\n1.0',
    isDisputed: false,
  })
})
