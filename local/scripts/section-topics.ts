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

/**
 * The topics of each section, by its name. A topic goes to the narrowest section that asks for it, so that no
 * statement stands in a note twice.
 */
export function shareTopics(names: string[]): Topic[][] {
  const wanted = names.map((name) => HEADINGS.find(([pattern]) => pattern.test(name))?.[1] ?? [])
  const ownerOf = (topic: Topic) => {
    const lengths = wanted.map((topics) => (topics.includes(topic) ? topics.length : Infinity))
    const shortest = Math.min(...lengths)
    return shortest === Infinity ? -1 : lengths.indexOf(shortest)
  }
  const shared: Topic[][] = names.map(() => [])
  for (const [topic, others] of NEAREST) {
    const owner = [topic, ...others].map(ownerOf).find((index) => index >= 0)
    if (owner !== undefined) shared[owner]?.push(topic)
  }
  return shared
}
