/*
 * Plays the scripted consultations and checks what is made of them: the transcript, the findings,
 * the note, proposed edits and drafted templates. Most note tests start with transcribe, whose
 * lines go to findingsOf and from there to writeSections or writeTailoredNote. The expected texts
 * are taken from the scripts where possible, and written out where the wording itself matters. The
 * tests for edits and templates need no consultation and bring their own small texts.
 */
import { expect, test } from 'vitest'
import { CONSULTATIONS, consultationOf, playedFor } from './catalogue.ts'
import { proposeEdits } from './edit-note.ts'
import { draftTemplate } from './draft-template.ts'
import { enhance } from './enhanced-transcript.ts'
import { findingsOf } from './findings.ts'
import { followUp } from './follow-up.ts'
import { transcribe } from './transcript.ts'
import { writeSections, writeTailoredNote } from './write-note.ts'

/**
 * An hour of recording, meant to hold a script to its end; a test that needs less overrides the
 * seconds.
 */
const whole = { startedAt: '2031-05-04T09:30:00.000Z', seconds: 3600 }

test.each(CONSULTATIONS.map((script) => [script.name, playedFor(script)] as const))(
  'everything known about "%s" is said in it',
  (_, script) => {
    const lines = transcribe(script, whole)
    const { findings, title, language } = findingsOf(lines)
    // Compares the order, too: the findings have to come as the facts stand in the script, in the
    // language that findingsOf recognized.
    expect(findings.map(({ text }) => text)).toEqual(script.facts.map((fact) => fact[language]))
    expect(title).toBe(script.title[language])
    const { substitutions, transcript } = enhance(script, lines)
    expect(substitutions).toEqual(script.misheard)
    expect(transcript).toContain(`[?: ${script.uncertain}]`)
  },
)

// A known tag in the name of the visit goes before the script of the patient. "#cut" leaves the
// patient's script in place, and with neither, the type of visit decides.
test.each([
  ['Check-up #spanish', 'therapy', 'dictation', 'spanish'],
  ['Check-up #cut', 'therapy', 'dictation', 'therapy'],
  [null, null, 'dictation', 'dictation'],
  [null, null, 'telehealth', 'follow-up'],
])('a visit named %s with a patient of %s, held as %s, plays %s', (name, script, visit_type, played) => {
  const patient = { first_name: 'Yuki', last_name: 'Tanaka', script }
  expect(consultationOf({ name, visit_type }, patient)).toMatchObject({
    name: played,
    patient: { first_name: 'Yuki' },
  })
})

test('a note says only what was recorded, each statement once', () => {
  // Only 72 seconds are recorded, so what is said later in the script must not reach the note.
  const half = findingsOf(
    transcribe(consultationOf({ name: null, visit_type: null }, undefined), { ...whole, seconds: 72 }),
  )
  expect(writeTailoredNote(half)).toBe(
    '<h2>Reason for visit</h2><p>Follow-up of hypertension, three weeks after lisinopril was raised from 10 to 20 mg daily.</p>' +
      '<h2>History</h2><p>Helen reports feeling better on the whole; the afternoon headaches have gone. ' +
      'Home readings are about 130/80 mmHg in the evening and as low as 108/64 mmHg in the morning. ' +
      'Dizzy for about half a minute on getting out of bed, needing to hold on to furniture; well for the rest of the day.</p>',
  )
  // "Chief complaint" asks for the reason alone and "Subjective" for seven topics, so the reason
  // goes to the former and the rest to the latter. Nothing was recorded for the plan yet.
  expect(writeSections(half, ['Subjective', 'Chief complaint', 'Plan'])).toEqual([
    half.findings
      .slice(1)
      .map(({ text }) => text)
      .join('\n'),
    half.findings[0]?.text,
    'Not discussed.',
  ])
})

test('an allergy stands in every note, and a short note says what matters most', () => {
  const findings = findingsOf(transcribe(playedFor(followUp), whole))
  // No section here asks for allergies. The story is the nearest topic that one of them takes, so
  // the allergy lands in the first.
  const followUpNote = writeSections(findings, ['Since the last visit', 'Assessment', 'Next visit'])
  expect(followUpNote[0]).toContain('Allergic to penicillin (rash).')
  expect(writeSections(findings, ['Subjective', 'Objective'], { isShort: true })).toEqual([
    'Follow-up of hypertension, three weeks after lisinopril was raised from 10 to 20 mg daily. ' +
      'Dizzy for about half a minute on getting out of bed, needing to hold on to furniture; well for the rest of the day. ' +
      'Ibuprofen without prescription on most days, for knee pain. Allergic to penicillin (rash).',
    'Seated: blood pressure 128/76 mmHg, pulse 72, regular. ' +
      'Standing for one minute: blood pressure 106/68 mmHg, pulse 84, with lightheadedness.',
  ])
})

/**
 * The first block is the heading itself, with the same text as its section.
 */
const blocks = [
  { id: 'b0', section: 'Plan', text: 'Plan' },
  { id: 'b1', section: 'Plan', text: 'Creatinine, sodium and potassium today.' },
  { id: 'b2', section: 'Plan', text: 'Return visit in two weeks. Bring the book.' },
]

// The annotation names b1 in each row, yet with the target "note" an edit may fall on b2. Removing
// something that the blocks do not mention proposes nothing.
test.each([
  ['Make it shorter', 'note', [{ block_id: 'b2', op: 'replace', text: 'Return visit in two weeks.' }]],
  ['Delete this', 'line', [{ block_id: 'b1', op: 'delete', text: null }]],
  ['Remove the return visit', 'note', [{ block_id: 'b2', op: 'replace', text: 'Bring the book.' }]],
  ['Remove the ibuprofen', 'note', []],
  [
    'Replace two weeks with 10 days',
    'note',
    [{ block_id: 'b2', op: 'replace', text: 'Return visit in 10 days. Bring the book.' }],
  ],
  [
    'add that the daughter agrees.',
    'line',
    [{ block_id: 'b1', op: 'insert_after', text: 'The daughter agrees.' }],
  ],
  [
    'In Spanish, please',
    'line',
    [{ block_id: 'b1', op: 'replace', text: 'Creatinina, sodio y potasio hoy.' }],
  ],
] as const)('asked "%s" for a %s, the editor proposes fitting edits', (instruction, target, edits) => {
  const proposed = proposeEdits([{ id: 'a1', instruction, target, block_ids: ['b1'] }], blocks)
  // Each expected edit gets the id "e1", which holds as long as no row lists more than one.
  expect(proposed).toEqual(edits.map((edit) => ({ id: 'e1', annotation_ids: ['a1'], ...edit })))
})

/**
 * Stands before the example text of a section in its drafted instructions; a section without text
 * has null.
 */
const LIKE = 'Write it like this: '

// Where "#" marks the headings, "Born here: Lima" is content. Without such marks, "Subjective:
// fine today" is a heading with its text. An example without headings gives no draft.
test.each([
  [
    '# Intake\n## History\nBorn here: Lima\n## Plan',
    'Intake',
    { History: `${LIKE}Born here: Lima`, Plan: null },
  ],
  ['**Data**\nCalm.\nPLAN\nRest.', undefined, { Data: `${LIKE}Calm.`, PLAN: `${LIKE}Rest.` }],
  ['Subjective: fine today\nPlan: rest', undefined, { Subjective: `${LIKE}fine today`, Plan: `${LIKE}rest` }],
  ['Subjective:\nPlan:', undefined, { Subjective: null, Plan: null }],
  ['She is fine.\nShe may rest.', undefined, undefined],
])('a template is drafted from the headings of %j', (example, name, sections) => {
  const draft = draftTemplate(example)
  const found = draft?.sections.map((section) => [section.name, section.instructions])
  // An absent draft stays undefined here instead of failing in fromEntries.
  expect(found && Object.fromEntries(found)).toEqual(sections)
  if (name) expect(draft?.name).toBe(name)
})
