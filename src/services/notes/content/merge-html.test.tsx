/*
 * Checks that two versions of a formatted note, both grown from one earlier text, merge line by
 * line without a dispute, and that plain text regains stored formatting. Lines are compared by
 * what they say, while their HTML is carried along and put back at the end. Most inputs are
 * derived from `before` with `replace`, which changes the first match only, so the order of words
 * in it matters.
 */
import { expect, test } from 'vitest'
import { mergeHtml, withFormatOf } from './merge-html'

const BEFORE = '<h2>Plan</h2><ol><li>Metoprolol 50 mg</li><li>Rest</li></ol><ol><li>Call</li></ol><p>Bye.</p>'
/** As the editor writes it. */
const EDITED = BEFORE.replaceAll(/<li>(.*?)<\/li>/g, '<li><p>$1</p></li>')

// The paragraphs that the editor puts into items are no change, so an item edited only in `theirs`
// comes out in its HTML, without `<p>`. Striking out alters what a line says, as it reads with
// `~~`; bold does not, and is taken over only where `mine` still looks as before.
test.each<[what: string, mine: string, theirs: string, merged: string]>([
  [
    'items changed here and there are one list, and the next list keeps its own numbers',
    EDITED.replace('Rest', 'Rest well'),
    BEFORE.replace('50 mg', '<s>50 mg</s> 100 mg').replace('<p>', '<p>Allergic to penicillin</p><p>'),
    EDITED.replace('Rest', 'Rest well')
      .replace('<p>Metoprolol 50 mg</p>', 'Metoprolol <s>50 mg</s> 100 mg')
      .replace('<p>Bye', '<p>Allergic to penicillin</p><p>Bye'),
  ],
  [
    'a dose that was only struck out there is a change',
    EDITED.replace('Bye', 'See you'),
    BEFORE.replace('Metoprolol 50 mg', '<s>Metoprolol 50 mg</s>'),
    EDITED.replace('Bye', 'See you').replace('<p>Metoprolol 50 mg</p>', '<s>Metoprolol 50 mg</s>'),
  ],
  [
    'words that were only made bold there are bold where the line was not changed here',
    EDITED.replace('Rest', 'Rest well'),
    BEFORE.replace('Call', '<strong>Call</strong>').replace('Bye', '<em>Bye</em>'),
    EDITED.replace('Rest', 'Rest well')
      .replace('<p>Call</p>', '<strong>Call</strong>')
      .replace('Bye', '<em>Bye</em>'),
  ],
])('%s', (_what, mine, theirs, text) => {
  expect(mergeHtml(BEFORE, mine, theirs)).toEqual({ text, isDisputed: false })
})

test('words without a paragraph stay, and so do years when the line between them goes', () => {
  const [first, second] = [
    '<ol start="1998"><li>Appendectomy</li></ol>',
    '<ol start="2005"><li>Stent</li></ol>',
  ]
  const before = `${first}<p>Later:</p>${second}<p>Bye.</p>`
  const mine = before.replace('Bye', 'See you')
  // Without the paragraph the two lists touch, yet they must not join: Stent would then read 1999
  // instead of 2005.
  const theirs = `Allergic to <strong>penicillin</strong>${before.replace('<p>Later:</p>', '')}`
  expect(mergeHtml(before, mine, theirs)).toEqual({
    text: `<p>Allergic to <strong>penicillin</strong></p>${first}${second}<p>See you.</p>`,
    isDisputed: false,
  })
})

test('lists that hold the same items keep their numbers, also when their first item goes', () => {
  const inner = '<ol><li>now</li></ol><ol start="5"><li>later</li></ol>'
  const before =
    `<ol><li>Call</li><li>Rest</li><li>Iron${inner}</li></ol>` +
    '<ol><li>Rest</li><li>Zinc</li><li>Call</li></ol><ol><li>Zinc</li><li>Walk</li></ol><p>Bye.</p>'
  const mine = before.replace('Bye', 'See you')
  // Zinc also stands in the second list, so the pattern reaches on to Walk to hit the third.
  const theirs = before.replace('<li>Zinc</li><li>Walk', '<li>Walk')
  expect(mergeHtml(before, mine, theirs)).toEqual({
    text: theirs.replace('Bye', 'See you'),
    isDisputed: false,
  })
})

// Both sides change the item Iron as a whole, so it can only be merged by going into its inner
// lines. Rest holds a list in `mine` alone, which is enough for the same treatment.
test('an item stands once when both changed different lines within it', () => {
  const before =
    '<ul><li><p>Iron</p><ul><li><p>now</p></li><li><p>later</p></li></ul></li><li><p>Rest</p></li></ul>'
  const mine = before
    .replace('now', 'now, 50 mg')
    .replace('Rest</p>', 'Rest</p><ul><li><p>in bed</p></li></ul>')
  const theirs = before.replace('later', 'later, 100 mg').replace('Rest', 'Rest well')
  expect(mergeHtml(before, mine, theirs)).toEqual({
    text: mine.replace('later', 'later, 100 mg').replace('Rest', 'Rest well'),
    isDisputed: false,
  })
})

test('notes that were typed during a session keep the format that they have got since', () => {
  const stored = '<p>Sleeps <strong>badly</strong></p><p>Rest</p>'
  // The second line says the same as the stored one and gets its bold word back; Tired is new and
  // gets a plain paragraph.
  expect(withFormatOf(stored, 'Tired\nSleeps badly\nRest')).toBe(`<p>Tired</p>${stored}`)
  // A stored text without blocks is still plain, so the typed text is returned untouched.
  expect(withFormatOf('Rest', 'Tired\nRest')).toBe('Tired\nRest')
})
