/*
 * Sorts a sentence into a topic of the note by trying a list of patterns from top to bottom; the
 * first that fits decides. The order therefore carries meaning: "You should take these tablets" is
 * a plan, as "you should" is tried before the words for medicines. A sentence that fits nothing
 * gives undefined, which ownFindings replaces by the topic of the question before it, or else by
 * the story. statementsOf also asks for the topic, to keep very short sentences that have one.
 */
import type { Topic } from '../consultation.ts'

/**
 * The words are pieces of a pattern, not plain text, so backslashes are doubled in the strings.
 */
const either = (...words: string[]) => new RegExp(`\\b(?:${words.join('|')})\\b`, 'i')

/**
 * One word may stand before the part, so that "your left knee is" fits as well as "your knee is".
 */
const BODY =
  '(?:\\w+ )?(?:heart|lungs?|throat|ears?|ear ?drums?|eyes?|nose|skin|belly|abdomen|knees?|legs?|feet|foot|arms?|hands?|fingers|reflexes|lymph nodes)'

/**
 * Without such a verb a relative says nothing about family history: "My mother gave me metal
 * pills" is sorted by its pills instead.
 */
const ILLNESS = '(?:had|has|have|died|was|is|were|suffer\\w*)'

// The first pattern that fits says what a sentence is about; the rest is the story.
const SIGNS: [Topic, RegExp][] = [
  ['assessment', /^(?:impression|assessment|diagnosis)\b/i],
  ['plan', /^plan\b/i],
  ['allergies', either('allerg\\w*', 'alergi\\w*', 'rash from')],
  [
    'next',
    either(
      '(?:see|talk to) (?:you|her|him|them) (?:again|in|next|on)|(?:talk|meet) again|come back|follow[- ]up',
      'return (?:in|to)|next (?:visit|appointment)|call (?:us|me|an ambulance|\\d+)',
      'nos vemos|vuelva|llame',
    ),
  ],
  [
    'assessment',
    either(
      'I (?:think|believe|suspect)|looks like|sounds like|most likely|it (?:could|might|may) be|my impression',
      "(?:it's|it is|this is|that's|you have) (?:probably |likely )?(?:an? )?(?:\\w+ )?(?:infection|\\w+itis|sprain|strain|fracture|migraine|flu)",
    ),
  ],
  [
    'plan',
    /^(?:please|take|drink|rest|stop|start|continue|try|keep|use|give|apply|wear|measure|clean|wash|change|put|write)\b/i,
  ],
  [
    'plan',
    either(
      "(?:we|I)(?:'ll| will|'m going to|'re going to| am going to| are going to| have (?:started|prescribed))",
      "I(?:'d| would) (?:like (?:you )?to|suggest|recommend)|I (?:want you to|prescribe|recommend|suggest)",
      "let's|let us|avoid|we (?:can|do|need|should|keep|stop|start)",
      "you (?:should|can|must|need|don't need|have to)",
      'vamos a|le doy|suspend\\w*',
    ),
  ],
  [
    'past',
    either(
      `my (?:mother|father|brother|sister|parents|grand\\w+)(?: also)? ${ILLNESS}`,
      'surgery|operation|operated|diagnosed with|as a child|runs in',
    ),
  ],
  [
    'habits',
    either(
      'smok\\w+|cigarettes?|vap(?:e|ing)|alcohol|wine|beer|coffee|(?:I|you) (?:exercise|swim|run)|sports?',
      'live (?:with|alone)|work as',
    ),
  ],
  [
    'examination',
    either(
      'your (?:blood pressure|pulse|temperature|weight|oxygen)',
      `(?:your|her|his|the) ${BODY} (?:is|are|sounds?|looks?|have|has)`,
      'on examination|heart sounds|tender',
      '\\d+ sobre \\d+|pulso|temperatura|pulmones',
    ),
  ],
  // What somebody measured at home belongs to their story.
  ['examination', /^(?!.*\b(?:my|home)\b).*\b(?:blood pressure|pulse|temperature|oxygen|weight)\b.*\d/i],
  [
    'results',
    /\b(?:x-?ray|ecg|mri|ultrasound|blood tests?|labs?|hba1c|cholesterol|hemoglobin|creatinine|cell count)\b.*(?:\d|\b(?:is|are|was|were|shows?|showed|came)\b)|\bin your (?:urine|blood)\b/i,
  ],
  [
    'medicines',
    either(
      '\\d+ (?:mg|µg|units)|tablets?|pills?|inhaler|insulin|medicines?|medications?|dose|vitamins?|aspirin|paracetamol',
      '(?:once|twice|three times) (?:a|per) day',
      "I take(?! care)|I(?:'m| am) (?:on|taking)",
      '\\w+(?:pril|sartan|statin|formin|olol|mycin|prazole|profen|oxetine|thyroxine)',
      'miligramos|pastillas?',
    ),
  ],
  ['review', /^no (?!known)/i],
]

/**
 * None of the patterns has the g flag. With it, test would go on from its last position, and the
 * same sentence could get another topic on the next call.
 */
export const topicOf = (text: string): Topic | undefined => SIGNS.find(([, sign]) => sign.test(text))?.[0]
