import { describe, expect, test } from 'vitest'
import { messageSourcesSchema, type MessageSources } from '../messages/sources'
import { CITATION_SIGN, citedPlaces } from './citation-sign'
import { hideTrailingPartialMarker } from './markers'
import { ANSWER_TEXT_KEY, resolveCitations } from './resolve-citations'
import { sourceKey } from './cited-sources'
import { stripCitationMarkers } from './strip-markers'

const documentSource = (ref: string | null, more: object = {}) => ({
  id: `source-${ref}`,
  kind: 'document',
  documentId: null,
  sessionId: null,
  label: 'Lab report',
  date: null,
  pageStart: null,
  pageEnd: null,
  ref,
  ...more,
})
const webPage = (url: string, more: object = {}) => ({
  url,
  domain: 'example.org',
  title: null,
  cited: true,
  curated: false,
  ...more,
})
const sourcesWith = (more: object): MessageSources =>
  messageSourcesSchema.parse({ sources: [], none: false, dropped: 0, ...more })

const DOCUMENTS = sourcesWith({ sources: [documentSource('a1b2c3'), documentSource('d4e5f6')] })

/** The answer with its citations written as ⟦0,1⟧. */
function cite(text: string, sources: MessageSources | null, isAwaitingSources = false) {
  const texts = [{ key: ANSWER_TEXT_KEY, start: 0, text }]
  const answer = resolveCitations({ texts, sources, isAwaitingSources }).texts.get(ANSWER_TEXT_KEY)
  return answer?.replaceAll(new RegExp(CITATION_SIGN, 'gu'), (_, sign: string) => `⟦${citedPlaces(sign)}⟧`)
}

describe('a marker', () => {
  test.each([
    ['is one with its neighbour', 'dose [a1b2c3] [d4e5f6].', 'dose ⟦0,1⟧.'],
    ['names each source once', 'x[a1b2c3][a1b2c3] [d4e5f6]', 'x⟦0,1⟧'],
    ['stays apart behind a comma', 'x [d4e5f6], [a1b2c3]', 'x ⟦0⟧, ⟦1⟧'],
    ['may begin the text of a list item', '1. [a1b2c3] Rest', '1. ⟦0⟧ Rest'],
    ['leaves an empty place when it names nothing', 'dose [abcdef], then', 'dose ⟦⟧, then'],
    ['stays when it is the number of a record', 'chart [4711123] [a1b2c3].', 'chart [4711123] ⟦0⟧.'],
    ['is short or in capitals: no marker', '[a1b2c] [A1B2C3]', '[a1b2c] [A1B2C3]'],
    ['is code in a line', '`[a1b2c3]` ``a ` [a1b2c3]``', '`[a1b2c3]` ``a ` [a1b2c3]``'],
    ['is code in a block that is still open', 'a\n```\n[a1b2c3]\n', 'a\n```\n[a1b2c3]\n'],
    ['follows a closed block', '~~~\n[a1b2c3]\n~~~\nx [a1b2c3]', '~~~\n[a1b2c3]\n~~~\nx ⟦0⟧'],
    ['has backticks of two paragraphs around it', 'a ` b\n\nx [a1b2c3] ` c', 'a ` b\n\nx ⟦0⟧ ` c'],
    ['follows three backticks within a line', '```a``` b [a1b2c3]', '```a``` b ⟦0⟧'],
    ['is the text of a link', '[a1b2c3](https://a.org)', '[a1b2c3](https://a.org)'],
    ['is glued to an address', 'https://a.org/x[a1b2c3]', 'https://a.org/x[a1b2c3]'],
    ['touches a link', '[trial](https://a.org)[a1b2c3]', '[trial](https://a.org)⟦0⟧'],
    ['touches an amount', 'warfarin [a1b2c3](5 mg)', 'warfarin ⟦0⟧(5 mg)'],
    ['is the label of a link', 'see [a1b2c3]\n\n[a1b2c3]: https://a.org', null],
  ])('%s', (_, text, cited) => {
    expect(cite(text, DOCUMENTS)).toBe(cited ?? text)
  })

  test('stays while nobody knows its source yet', () => {
    expect(cite('a [abcdef] b [123456]', null, true)).toBe('a ⟦0⟧ b ⟦1⟧')
  })

  test('stays as written where a source has no reference', () => {
    const sources = sourcesWith({ sources: [documentSource('a1b2c3'), documentSource(null)] })
    expect(cite('dose [a1b2c3]', sources)).toBe('dose [a1b2c3]')
  })

  test.each([
    ['dose [a1b2c3] [d4e5f6].', 'dose.'],
    ['dose [a1b2c3] and [d4e5f6]more', 'dose and more'],
    ['- [a1b2c3] Rest', '- Rest'],
    ['Lisinopril ~~40 mg [a1b2c3]~~ 20 mg', 'Lisinopril ~~40 mg~~ 20 mg'],
    ['**[a1b2c3] No penicillin**, **[d4e5f6]** ever', '**No penicillin**, ever'],
    ['dose [a1b2c3]**now**', 'dose **now**'],
    ['5[a1b2c3]20 mg', '5 20 mg'],
    ['(see [a1b2c3], [d4e5f6])', '(see)'],
    ['No fever [a1b2c3], [d4e5f6] cough', 'No fever, cough'],
    ['“No fever [a1b2c3], [d4e5f6]”, "[d4e5f6] ever"', '“No fever”, "ever"'],
    ['dose [a1b2c3] "now" or [d4e5f6]"now"', 'dose "now" or "now"'],
    ['record [4711123]', 'record [4711123]'],
    ['`[a1b2c3]`', '`[a1b2c3]`'],
  ])('is not copied: %s', (text, copied) => {
    expect(stripCitationMarkers(text, DOCUMENTS)).toBe(copied)
  })

  test.each([
    ['dose [a1b', 'dose'],
    ['dose [', 'dose'],
    ['dose \\[a1b2c3\\', 'dose'],
    ['dose [a1b2c3]', 'dose [a1b2c3]'],
    ['see [the', 'see [the'],
    ['`x[a1`', '`x[a1`'],
    ['```\n[a1', '```\n[a1'],
  ])('that has only begun is hidden: %j', (text, shown) => {
    expect(hideTrailingPartialMarker(text)).toBe(shown)
  })
})

const TABLE = `| Drug           | Dose           |
| -------------- | -------------- |
| Metformin      | 1000 mg        |`

describe('a web page', () => {
  test.each([
    ['the end of a word, behind wide characters', '🩺 dose and', 6, '🩺 dose⟦0⟧ and'],
    ['the end of the link around it', 'a [b c](https://d.org) e', 5, 'a [b c](https://d.org)⟦0⟧ e'],
    ['the end of the figure around it', 'dose 40 mg', 6, 'dose 40⟦0⟧ mg'],
    ['the end of the sign around it', 'a ~~40~~ b', 3, 'a ~~⟦0⟧40~~ b'],
    [
      'the end of the word behind an ordinary table',
      `${TABLE}\n\nTaken daily`,
      112,
      `${TABLE}\n\nTaken⟦0⟧ daily`,
    ],
    ['no place in code', 'a `b c` d', 4, 'a `b c` d'],
    ['no place behind the end', 'a', 9, 'a'],
  ])('is cited by position at %s', (_, text, position, cited) => {
    const web = [webPage('https://one.org', { positions: [position] })]
    expect(cite(text, sourcesWith({ web }))).toBe(cited)
  })

  test('that a marker names needs no position', () => {
    const web = [webPage('https://one.org', { ref: 'abcdef', positions: [1] })]
    expect(cite('a b [abcdef]', sourcesWith({ web }))).toBe('a b ⟦0⟧')
  })
})

test('the sources are listed as the texts name them, each once, then the rest', () => {
  const file = { connector: 'google_drive', name: 'Plan', url: 'https://drive.example.org/1', ref: '123456' }
  const sources = sourcesWith({
    sources: [documentSource('a1b2c3'), documentSource('d4e5f6', { id: 'second' })],
    web: [webPage('https://one.org', { positions: [13] }), webPage('https://one.org', { positions: [14] })],
    connectorFiles: [file, file],
  })
  const texts = [
    { key: 'text-1', start: 0, text: 'A [123456].' },
    { key: ANSWER_TEXT_KEY, start: 11, text: 'ab [d4e5f6]' },
  ]
  const { cited, groupsBySourceId } = resolveCitations({ texts, sources, isAwaitingSources: false })
  expect(cited.map(sourceKey)).toEqual([
    'connector:https://drive.example.org/1',
    'https://one.org',
    'ref:d4e5f6',
    'ref:a1b2c3',
  ])
  expect(groupsBySourceId.get('second')?.key).toBe('ref:d4e5f6')
})
