import { expect, test } from 'vitest'
import { composerLength, getComposerText, hasMention, textToComposerDoc } from './composer-document'

const text = (text: string) => ({ type: 'text', text })
const ana = { type: 'mention', attrs: { id: '12', label: 'Ana Ruiz' } }
const lineBreak = { type: 'hardBreak' }
const message = (...paragraphs: object[][]) => ({
  type: 'doc',
  content: paragraphs.map((content) => ({ type: 'paragraph', content })),
})

test.each([
  {
    name: 'a patient between words',
    document: message([text('see '), ana, text(' about labs')]),
    full: 'see @Ana Ruiz about labs',
    sent: { patientId: 12, text: 'see about labs' },
  },
  {
    name: 'only a patient',
    document: message([ana, text(' ')]),
    full: '@Ana Ruiz',
    sent: { patientId: 12, text: '' },
  },
  {
    name: 'lines, however they came about',
    document: message([text('BP 120/80'), lineBreak, text('Pulse 70')], [text('SpO₂ 98 %')]),
    full: 'BP 120/80\nPulse 70\nSpO₂ 98 %',
    sent: { patientId: null, text: 'BP 120/80\nPulse 70\nSpO₂ 98 %' },
  },
  {
    name: 'a table',
    document: message([text('Metformin\t\t500'), lineBreak, text('  mg')]),
    full: 'Metformin\t\t500\n  mg',
    sent: { patientId: null, text: 'Metformin\t\t500\n  mg' },
  },
  { name: 'blanks', document: message([text('   ')]), full: '', sent: { patientId: null, text: '' } },
])('$name is read with and without the patient', ({ document, full, sent }) => {
  expect(getComposerText(document)).toEqual({ patientId: sent.patientId, text: full })
  expect(getComposerText(document, { withMention: false })).toEqual(sent)
  expect(hasMention(document)).toBe(sent.patientId !== null)
})

test.each([
  ['a\n\nb', message([text('a'), lineBreak, lineBreak, text('b')])],
  ['a\r\nb', message([text('a'), lineBreak, text('b')])],
  ['', undefined],
])('%j becomes one paragraph with breaks', (written, document) => {
  expect(textToComposerDoc(written)).toEqual(document)
})

test('a sign outside the basic plane counts once', () => {
  expect(composerLength(message([text('🫀 ♀ é')]))).toBe(5)
})
