/*
 * Shares the findings of a visit among the sections of a note, going by the sections' names alone.
 * A name is first translated into the topics it asks for and, if it mentions a part of the body,
 * into a pattern for fitting statements. The topics are then placed one after the other, each with
 * the sections that ask for it or, failing that, for the nearest other topic. Both lists depend on
 * their order: "Social history" has to meet "social" before "history".
 */
import type { Topic } from './consultation.ts'

// The first pattern found in a section's name says what belongs there.
const HEADINGS: [RegExp, Topic[]][] = [
  [/subjective|subjetiv/i, ['reason', 'story', 'review', 'past', 'medicines', 'allergies', 'habits']],
  [/objective|objetiv|findings|hallazgos/i, ['examination', 'results']],
  [/^data|^datos/i, ['reason', 'story', 'review', 'past', 'habits', 'examination', 'results']],
  [/allerg|alergi/i, ['allergies']],
  [/medication|medicine|medicaci|medicamento/i, ['medicines']],
  [/social|habit|lifestyle|diet|sleep|exercise|hábito/i, ['habits']],
  [/review of systems|symptom|síntoma/i, ['review']],
  [
    /present illness|since|interval|hpi|summary|course|enfermedad actual|resumen|evolución/i,
    ['story', 'review'],
  ],
  [/past|background|medical history|family|antecedentes/i, ['past']],
  [/reason|complaint|concern|motivo/i, ['reason']],
  [/result|laborator|imaging|test|score|prueba/i, ['results']],
  [/exam|vital|mental status|explora/i, ['examination']],
  [/follow-?up|return|next|safety|seguimiento|próxim/i, ['next']],
  [/assessment|impression|diagnos|response|evaluación|valoración/i, ['assessment']],
  [/plan|treatment|recommend|request|intervention|tratamiento/i, ['plan', 'next']],
  [/history|historia/i, ['story', 'review', 'past']],
]

// Where a topic goes that no section asks for. An allergy stands in every note.
const NEAREST: [Topic, Topic[]][] = [
  ['reason', ['story', 'past']],
  ['story', ['reason', 'review']],
  ['review', ['story', 'reason']],
  ['past', ['story', 'reason']],
  ['medicines', ['past', 'story', 'reason']],
  [
    'allergies',
    ['medicines', 'past', 'story', 'reason', 'habits', 'examination', 'assessment', 'plan', 'next'],
  ],
  ['habits', ['past', 'story', 'reason']],
  ['examination', ['results']],
  ['results', ['examination']],
  ['assessment', []],
  ['plan', ['next']],
  ['next', ['plan']],
]

// Sections about a part of the body, and the statements that belong there.
const REGIONS: [name: RegExp, statement: RegExp][] = [
  [/\bhead|neck/i, /headache|throat|cefalea/i],
  [
    /heart/i,
    /blood pressure|hypertens|home readings|lisinopril|hydrochlorothiazide|pulse|heart|chest p|angina|ECG|cholesterol|presión|hipertens/i,
  ],
  [/lung/i, /lung|cough|breath|sputum|X-ray|oxygen|tuberculosis|pneumonia|pulm|\btos\b|oxígeno|neumonía/i],
  [/abdomen/i, /kidney|creatinine|diarrhea|riñ|renal|diarrea/i],
  [/\bback\b/i, /\bback pain/i],
  [/\barms?\b/i, /\barm\b/i],
  [/\blegs?\b/i, /knee|ankle|\bfeet\b|\btoes?\b|rodilla|tobillo|\bpies?\b/i],
  [/skin/i, /rash|skin|wound|erupción|piel|herida/i],
  [/nerve/i, /dizz|orthostatic|standing|faint|numb|neuropathy|mareo|ortostática|neuropatía/i],
  [/mood/i, /sleep|mood|worr|anxi|self-harm|sueño|ánimo|ansiedad/i],
]

/**
 * The findings of each section, by its name. A finding goes to the narrowest section that asks for its topic, so that
 * no statement stands in a note twice.
 */
export function shareFindings<Finding extends { topic: Topic; text: string }>(
  findings: readonly Finding[],
  names: readonly string[],
): Finding[][] {
  // A name that fits no heading asks for nothing and stays empty, even if it names a part of the
  // body.
  const sections = names.map((name) => ({
    topics: HEADINGS.find(([pattern]) => pattern.test(name))?.[1] ?? [],
    region: REGIONS.find(([pattern]) => pattern.test(name))?.[1],
    findings: [] as Finding[],
  }))
  const askingFor = (topic: Topic) => {
    const asking = sections.filter(({ topics }) => topics.includes(topic))
    // When no section asks, this is Infinity, which does no harm as there is nothing left to
    // filter.
    const narrowest = Math.min(...asking.map(({ topics }) => topics.length))
    return asking.filter(({ topics }) => topics.length === narrowest)
  }
  // The order of this list is also the order of statements within a section: the reason comes
  // before the story, whatever was said first. A topic missing from the list would be dropped.
  for (const [topic, others] of NEAREST) {
    // With only "Objective" and "Plan", an allergy passes over five topics nobody asks for and
    // goes to "Objective" by way of the examination.
    const asking = [topic, ...others].map(askingFor).find(({ length }) => length > 0) ?? []
    for (const finding of findings.filter((each) => each.topic === topic)) {
      // Between "Heart exam" and "Lung exam", a blood pressure goes to the heart. A statement that
      // fits neither joins the section that already has findings, or else the first.
      const section =
        asking.find(({ region }) => region?.test(finding.text)) ??
        asking.find(({ region }) => !region) ??
        asking.find((each) => each.findings.length > 0) ??
        asking[0]
      // Without any section for the topic or its neighbours, the finding is left out.
      section?.findings.push(finding)
    }
  }
  return sections.map((section) => section.findings)
}
