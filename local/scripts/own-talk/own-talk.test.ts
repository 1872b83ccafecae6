/*
 * Sends talks line by line through findingsOf and writeTailoredNote and compares the finished
 * note. Splitting into sentences, sorting by topic, rewording and the order of the headings are
 * therefore checked together, and a changed pattern in one step can show up here as a statement
 * under another heading.
 */
import { expect, test } from 'vitest'
import { findingsOf } from '../findings.ts'
import { writeTailoredNote } from '../write-note.ts'

const noteOf = (...texts: string[]) => writeTailoredNote(findingsOf(texts.map((text) => ({ text }))))

test('a talk that nobody wrote in advance becomes a note of what was said', () => {
  const talk = [
    'Good afternoon, Mr. Cole, please take a seat. What can I do for you today?',
    'I have had a sore throat since Monday. It hurts when I swallow.',
    'Did you measure your temperature?',
    'Yes, it was 101 last night.',
    'Do you take any medicine at the moment?',
    'I take metformin, five hundred milligrams twice a day.',
    'Are you allergic to anything? Yes, penicillin. Do you smoke? No. Have you ever fainted? No.',
    'Let me listen to your lungs. Your lungs are clear. Your blood pressure is one thirty over 80.',
    'I think this is a viral infection. You can take paracetamol & rest. Come back if it gets worse.',
    'Thank you, doctor. Bye.',
  ]
  // The first story statement that names a complaint becomes the reason for the visit, and its
  // complaint the title.
  expect(findingsOf(talk.map((text) => ({ text }))).title).toBe('Sore throat')
  // Sections follow the order of the note, not of the talk: smoking is asked about last but stands
  // before the medicine. The question about fainting fits no topic and keeps its words.
  expect(noteOf(...talk)).toBe(
    '<h2>Reason for visit</h2><p>They have had a sore throat since Monday.</p>' +
      '<h2>History</h2><p>It hurts when they swallow. Have you ever fainted? No.</p>' +
      "<h2>Background</h2><ul><li>They don't smoke.</li></ul>" +
      '<h2>Medication</h2><ul><li>They take metformin, 500 mg twice a day.</li></ul>' +
      '<h2>Allergies</h2><p>Allergic to penicillin.</p>' +
      '<h2>Findings</h2><ul><li>Their temperature was 101 last night.</li><li>Lungs are clear.</li>' +
      '<li>Blood pressure 130/80.</li></ul>' +
      '<h2>Assessment</h2><ul><li>Probably a viral infection.</li></ul>' +
      '<h2>Plan</h2><ol><li>May take paracetamol &amp; rest.</li><li>Come back if it gets worse.</li></ol>',
  )
})

// "do you have a fever" counts as a question without its sign, being five words long. "what brings
// you in i have had a headache for three weeks" has twelve, more than the nine allowed, so it
// stays whole as a statement.
test.each([
  ['Do you have any fever, or a cough? No.', 'No fever, or cough.'],
  ['Do you have any pain? Yes, in the knee.', 'They have pain: in the knee.'],
  ['Do you smoke? No, I stopped in 2020.', "They don't smoke. They stopped in 2020."],
  ["Is there any swelling? No, there isn't.", 'No swelling.'],
  ['do you have a fever\nno fever but i feel sick', 'No fever but they feel sick.'],
  ['Since when? Two weeks.', 'Since when? Two weeks.'],
  ['How are you? Fine. My mother gave me metal pills.', 'Their mother gave them metal pills.'],
  ['Raise it from ten to twenty five milligrams.', 'Raise it from 10 to 25 mg.'],
  ['I drank two hundred and fifty milliliters in two hours.', 'They drank 250 milliliters in two hours.'],
  [
    'Right ear hurts. I see double. Temperature 38.2.',
    'Right ear hurts. / They see double. / Temperature 38.2.',
  ],
  ["Impression: flu. I'm worried about you.", "I'm worried about you. / Flu."],
  [
    'what brings you in i have had a headache for three weeks',
    'What brings you in i have had a headache for three weeks.',
  ],
  ['The patient says that I helped her.', 'The patient says that I helped her.'],
  ['Good morning, Helen. Thank you. Goodbye.', 'Not discussed.'],
])('"%s" is noted as "%s"', (said, noted) => {
  // Cutting at the headings makes " / " in the expected text the border between two sections. The
  // empty piece before the first heading is filtered out.
  const sections = noteOf(...said.split('\n')).split(/<h2>.*?<\/h2>/)
  expect(
    sections
      .filter(Boolean)
      .join(' / ')
      .replaceAll(/<[^>]*>/g, ''),
  ).toBe(noted)
})

test('a talk that shares a phrase with a made-up consultation is none', () => {
  const text = 'I have a cough at night, but there is no blood in it.'
  // toMatchObject compares the length of arrays, so this also demands that there is exactly one
  // finding.
  expect(findingsOf([{ text }])).toMatchObject({ title: 'Cough', findings: [{ topic: 'reason' }] })
})
