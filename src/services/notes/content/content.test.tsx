/*
 * Pins how a note is cut into blocks, edited by their ids, read as plain text, cleaned for page
 * and clipboard, and marked with quotes. Edits and review rows rest on the ids of `getNoteBlocks`,
 * so a change in how blocks are counted shows in several tests here. The code under test parses
 * HTML and asks `CSS.supports`, so it needs a DOM.
 */
import { expect, test } from 'vitest'
import { NOTE_EDIT_OP } from '../records'
import { applyNoteEdits } from './apply-edits'
import { getNoteBlocks, noteBlockLooks } from './blocks'
import { noteHtmlToPlainText, personalNotesToHtml, personalNotesToText } from './plain-text'
import { findQuoteRanges, highlightQuoteInHtml, waveSegmentsOfQuotes } from './quotes'
import { buildReviewRows } from './review-rows'
import { colorizeMarksForCopy, sanitizeNoteHtml, sanitizeNoteHtmlForCopy } from './sanitize'

/**
 * The paragraph and the list inside the items are no blocks of their own: five come of it, not
 * seven.
 */
const BODY =
  '<p>Seen today.</p><h2>Plan</h2><ul><li><p>Rest</p></li><li>Water<ul><li>often</li></ul></li></ul><p>Call.</p>'

const section = (id: number, content: string, sortOrder = id) => ({
  id,
  name: `Section ${id}`,
  content,
  sortOrder,
})
/**
 * In reverse, so that results which begin with section 1 show the sorting by `sortOrder`.
 */
const SECTIONS = { body: null, sections: [section(2, 'c\n\nd'), section(1, 'a\n\nb')] }

const edit = (blockId: string, op: keyof typeof NOTE_EDIT_OP, text: string | null = null) => ({
  blockId,
  op: NOTE_EDIT_OP[op],
  text,
})

test('the blocks of a body are its outermost paragraphs, items and headings', () => {
  expect(getNoteBlocks({ body: BODY, sections: [] })).toEqual([
    { id: 'b0', section: null, text: 'Seen today.' },
    { id: 'b1', section: 'Plan', text: 'Plan' },
    { id: 'b2', section: 'Plan', text: '<p>Rest</p>' },
    { id: 'b3', section: 'Plan', text: 'Water<ul><li>often</li></ul>' },
    { id: 'b4', section: 'Plan', text: 'Call.' },
  ])
  // The second item has no number of its own: 1999 is counted on from `start`.
  const numbered = '<h2>Past</h2><ol start="1998"><li>Appendectomy</li><li>Asthma</li></ol>'
  expect(noteBlockLooks(`${numbered}<ul><li>Rest</li></ul>`)).toEqual([
    { isHeading: true },
    { isHeading: false, listSign: '1998.' },
    { isHeading: false, listSign: '1999.' },
    { isHeading: false, listSign: '•' },
  ])
})

test('blank lines of a section are no blocks but count', () => {
  // An id holds the line's place in the stored content: `b` is `s1-l2`, since the blank line
  // before it takes index 1.
  expect(getNoteBlocks(SECTIONS).map(({ id, text }) => [id, text])).toEqual([
    ['s1-l0', 'a'],
    ['s1-l2', 'b'],
    ['s2-l0', 'c'],
    ['s2-l2', 'd'],
  ])
})

// A is `b0` and B is `b1`. Ids refer to the body as it was, so B is still `b1` once A is deleted.
// A deleted item still marks the place for an insertion; its list goes only when nothing is left
// in it.
test.each([
  {
    rule: 'two insertions after one block keep their order',
    edits: [edit('b0', 'InsertAfter', 'One'), edit('b0', 'InsertAfter', 'Two')],
    body: '<p>A</p><p>One</p><p>Two</p><ul><li>B</li></ul>',
  },
  {
    rule: 'a list goes with its last item',
    edits: [edit('b1', 'Delete')],
    body: '<p>A</p>',
  },
  {
    rule: 'what is inserted after a deleted item stays',
    edits: [edit('b1', 'Delete'), edit('b1', 'InsertAfter', 'C')],
    body: '<p>A</p><ul><li>C</li></ul>',
  },
  {
    rule: 'numbers are those before the first edit, and unknown ones are passed over',
    edits: [edit('b0', 'Delete'), edit('b7', 'Delete'), edit('x', 'Delete'), edit('b1', 'Replace', 'C')],
    body: '<ul><li>C</li></ul>',
  },
  {
    rule: 'proposed HTML is cleaned',
    edits: [edit('b0', 'Replace', '<em onclick="x()">A</em><script>x()</script><img src="x">')],
    body: '<p><em>A</em></p><ul><li>B</li></ul>',
  },
])('in a body $rule', ({ edits, body }) => {
  expect(applyNoteEdits({ body: '<p>A</p><ul><li>B</li></ul>', sections: [] }, edits)).toEqual({ body })
})

// An edit must not shift the years of other items: what is added between 1998 and 1999 reads as a
// dash, and without Fracture, Hernia is still 2000.
test.each([
  {
    what: 'one is added',
    edits: [edit('b0', 'InsertAfter', 'Asthma'), edit('b0', 'InsertAfter', 'Gout')],
    lines: '1998. Appendectomy\n- Asthma\n- Gout\n1999. Fracture\n2000. Hernia',
  },
  {
    what: 'one is deleted',
    edits: [edit('b1', 'Delete')],
    lines: '1998. Appendectomy\n2000. Hernia',
  },
  {
    what: 'the first ones are deleted and another is added for them',
    edits: [edit('b0', 'Delete'), edit('b0', 'InsertAfter', 'Asthma'), edit('b1', 'Delete')],
    lines: '- Asthma\n2000. Hernia',
  },
])('lines keep their years where $what', ({ edits, lines }) => {
  const body = '<ol start="1998"><li>Appendectomy</li><li>Fracture</li><li>Hernia</li></ol>'
  const change = applyNoteEdits({ body, sections: [] }, edits)
  // `in` narrows the result to a changed body; a result with sections gives `false` and fails.
  expect('body' in change && noteHtmlToPlainText(change.body)).toBe(lines)
})

// If the new block took over the heading's tag, `getNoteBlocks` would begin another section there.
test('what is added below a heading is a paragraph', () => {
  const change = applyNoteEdits({ body: '<h2>Plan</h2><p>Rest.</p>', sections: [] }, [
    edit('b0', 'InsertAfter', 'Call on Monday.'),
  ])
  expect(change).toEqual({ body: '<h2>Plan</h2><p>Call on Monday.</p><p>Rest.</p>' })
})

// Here the insertion comes before the deletion of the same line and still survives it. Without
// `b`, section 1 would end in a blank line, which goes too; `s1-l9` and `s9-l0` name no line and
// change nothing.
test.each([
  {
    rule: 'two insertions after one line keep their order',
    edits: [
      edit('s1-l0', 'Replace', 'A'),
      edit('s1-l0', 'InsertAfter', 'x'),
      edit('s1-l0', 'InsertAfter', 'y'),
    ],
    sections: [{ id: 1, content: 'A\nx\ny\n\nb' }],
  },
  {
    rule: 'what is inserted after a deleted line stays',
    edits: [edit('s2-l2', 'InsertAfter', 'x'), edit('s2-l2', 'Delete')],
    sections: [{ id: 2, content: 'c\n\nx' }],
  },
  {
    rule: 'no empty lines are left at the end',
    edits: [edit('s1-l2', 'Delete'), edit('s1-l9', 'Delete'), edit('s9-l0', 'Delete')],
    sections: [{ id: 1, content: 'a' }],
  },
])('in sections $rule', ({ edits, sections }) => {
  expect(applyNoteEdits(SECTIONS, edits)).toEqual({ sections })
})

test('what is reviewed together stands below one heading or in one section', () => {
  const groupsOf = (note: Parameters<typeof buildReviewRows>[0]) =>
    buildReviewRows(note, getNoteBlocks(note)).map((rows) => rows.map(({ key }) => key))
  expect(groupsOf({ body: BODY, sections: [] })).toEqual([['b0'], ['b1', 'b2', 'b3', 'b4']])
  // The title row of a section has a key for the list, but no block that an edit could address.
  expect(groupsOf(SECTIONS)).toEqual([
    ['section-1', 's1-l0', 's1-l2'],
    ['section-2', 's2-l0', 's2-l2'],
  ])
})

// With a block tag the text is read as HTML and entities are decoded; without one, known tags are
// cut out and the rest stays as typed, such as `& <9`. `x<b and y>c` holds no tag, because an
// attribute needs a value. A raised number gets `^`, or 10^9 would read 109, while a raised `st`
// gets none.
test.each([
  ['<ol><li>\n<p>x</p>\n</li><li>y</li></ol><ul><li><p>z</p></li></ul>', '1. x\n2. y\n- z'],
  [
    '<h2 class="a">Plan</h2><p>Rest &amp; <strong>water</strong><br>often</p><p></p>',
    'Plan\nRest & water\noften',
  ],
  ['<ol start="3"><li>x<ol><li>a</li></ol></li><li>y</li></ol>', '3. x\n    1. a\n4. y'],
  ['<table><tr><td>BP</td><td>120/80</td></tr></table>&gt; 38 °C', 'BP · 120/80\n> 38 °C'],
  ['<strong>Stable</strong> today', 'Stable today'],
  ['<p>4 x 10<sup>9</sup>/L, <s>10 mg</s> 5 mg, 1<sup>st</sup></p>', '4 x 10^9/L, ~~10 mg~~ 5 mg, 1st'],
  ['10<sup>9</sup>, <s>10 mg</s> 5 mg & <9', '10^9, ~~10 mg~~ 5 mg & <9'],
  ['<ol><li value="1998">x</li><li value="2005">y</li></ol>', '1998. x\n2005. y'],
  ['<ul><li><!-- copied --><p>x</p></li></ul>', '- x'],
  ['BP < 140 & > 90', 'BP < 140 & > 90'],
  ['if x<b and y>c, or x<p and y>d', 'if x<b and y>c, or x<p and y>d'],
  ['<a href="https://who.example/?a=1" target=_blank>WHO</a><br/>', 'WHO'],
])('%s reads %s', (html, text) => {
  expect(noteHtmlToPlainText(html)).toBe(text)
})

test('personal notes keep their lines and signs on the way to rich text and back', () => {
  // The tabs become em spaces, which HTML does not collapse, and the blank line an empty
  // paragraph.
  const typed = 'BP < 140\n\n"Fine" & well\nMetformin\t\t500 mg'
  const html = '<p>BP &lt; 140</p><p></p><p>&quot;Fine&quot; &amp; well</p><p>Metformin\u2003\u2003500 mg</p>'
  expect(personalNotesToHtml(typed)).toBe(html)
  // HTML with blocks passes unchanged; escaped again, `&lt;` would turn into `&amp;lt;`.
  expect(personalNotesToHtml(html)).toBe(html)
  expect(personalNotesToText(html)).toBe(typed)
})

test('a note shows no more than it may hold', () => {
  const html =
    '<div data-x="1"><p class="fixed inset-0" style="color:red" onclick="x()">Hi <b>there</b></p></div><a href="javascript:x()">x</a>'
  // Without its `javascript:` address the link has no `href`, so it gets no `target` or `rel`
  // either. `class` is an allowed attribute: that it goes here rests on `flattenHtml`, which runs
  // first.
  expect(sanitizeNoteHtml(html)).toBe('<p>Hi there</p><p><a>x</a></p>')
})

test('links of a note open outside, and know nothing of this page', () => {
  // A hook sets both attributes after the cleaning and so overwrites what the note brought along.
  expect(sanitizeNoteHtml('<a href="https://a.example" target="_self" rel="opener">x</a>')).toBe(
    '<a href="https://a.example" target="_blank" rel="noopener noreferrer">x</a>',
  )
})

// A background that the style already has wins, whatever its case and spacing; otherwise
// `data-color` or the default colour is appended.
test.each([
  ['<mark>a</mark>', 'background-color: #f4e494'],
  ['<mark style="color: red" data-color="#ccc">a</mark>', 'color: red; background-color: #ccc'],
  ['<mark style="Background : blue" data-color="#ccc">a</mark>', 'Background : blue'],
])('%s is copied with the style %s', (html, style) => {
  expect(colorizeMarksForCopy(html)).toContain(`style="${style}"`)
})

// Styles are written back as the browser understood them, hence the added semicolon and the empty
// `style`. `image-set` can fetch without any `url(`. The last `data-color` is not a colour as a
// whole, so the default takes its place in the style.
test.each([
  ['<p style="background-image: url(https://a.example/x); color: red">a</p>', '<p style="color: red;">a</p>'],
  ['<p style="--x: url(https://a.example/x)">a</p>', '<p style="">a</p>'],
  [
    `<p style="background-image: image-set('data:,' 1x, 'https://a.example/x' 2x); color: red">a</p>`,
    '<p style="color: red;">a</p>',
  ],
  [
    '<mark data-color="red; background-image: url(https://a.example/x)">a</mark>',
    '<mark data-color="red; background-image: url(https://a.example/x)" style="background-color: #f4e494">a</mark>',
  ],
])('a copy of %s fetches nothing where it is pasted', (html, copied) => {
  expect(sanitizeNoteHtmlForCopy(html)).toBe(copied)
})

test('quotes are marked in their order or not at all', () => {
  // The second search starts where the first match ends, at 3, and finds 4 instead of 0 again.
  expect(findQuoteRanges('abc abc', ['abc', 'abc'])).toEqual([
    { start: 0, end: 3 },
    { start: 4, end: 7 },
  ])
  expect(findQuoteRanges('abc abc', ['abc', 'x'])).toBeUndefined()
  expect(waveSegmentsOfQuotes('one two three', ['two'])).toEqual([
    { text: 'one ', isWave: false },
    { text: 'two', isWave: true },
    { text: ' three', isWave: false },
  ])
  // The quote covers 4 to 10 of the joined text and crosses the end of `em`, so it takes two
  // spans: `two`, and the first three signs of the text that starts at 7.
  expect(highlightQuoteInHtml('<p>one <em>two</em> three</p>', ['two th'])).toBe(
    '<p>one <em><span class="text-wave">two</span></em><span class="text-wave"> th</span>ree</p>',
  )
})
