import type { Topic } from '../consultation.ts'

const either = (...words: string[]) => new RegExp(`\\b(?:${words.join('|')})\\b`, 'i')

const BODY =
  '(?:\\w+ )?(?:heart|lungs?|throat|ears?|ear ?drums?|eyes?|nose|skin|belly|abdomen|knees?|legs?|feet|foot|arms?|hands?|fingers|reflexes|lymph nodes)'

// The first pattern that fits says what a sentence is about; the rest is the story.
const SIGNS: [Topic, RegExp][] = [
  ['allergies', either('allerg\\w*', 'alergi\\w*', 'rash from')],
  [
    'past',
    either(
      'my (?:mother|father|brother|sister|parents|grand\\w+)',
      'surgery|operation|operated|diagnosed with|as a child|runs in',
    ),
  ],
  [
    'habits',
    either(
      'smok\\w+|cigarettes?|vap(?:e|ing)|alcohol|wine|beer|coffee|exercise|swim|sports?',
      'live (?:with|alone)|work as',
    ),
  ],
  [
    'next',
    either(
      'see (?:you|her|him|them) (?:again|in)|come back|follow[- ]up|return (?:in|to)|next (?:visit|appointment)',
      'call (?:us|me|an ambulance)',
      'nos vemos|vuelva|llame',
    ),
  ],
  [
    'assessment',
    either(
      'I (?:think|believe|suspect)|looks like|sounds like|most likely|it (?:could|might|may) be|my impression|diagnosis',
      "(?:it's|it is|this is|that's|you have) (?:probably |likely )?(?:an? )?(?:\\w+ )?(?:infection|\\w+itis|sprain|strain|fracture|migraine|flu)",
    ),
  ],
  ['plan', /^(?:please|take|drink|rest|stop|start|continue|try|keep|use|give|apply|wear|measure)\b/i],
  [
    'plan',
    either(
      "(?:we|I)(?:'ll| will|'m going to|'re going to| am going to| are going to| have (?:started|prescribed))",
      "I'd like you to|let's|let us|avoid|prescribe|refer|we (?:need|should|keep|stop|start)",
      "you (?:should|can|must|need|don't need|have to)",
      'vamos a|le doy|suspend\\w*',
    ),
  ],
  [
    'examination',
    either(
      'your (?:blood pressure|pulse|temperature|weight|oxygen)',
      `(?:your|her|his|the) ${BODY} (?:is|are|sounds?|looks?|have|has)`,
      '(?:blood pressure|pulse|temperature) (?:today |now )?(?:is|was) \\d+',
      'on examination|heart sounds|tender',
      '\\d+ sobre \\d+|pulso|temperatura|pulmones',
    ),
  ],
  [
    'results',
    /\b(?:x-?ray|ecg|mri|ultrasound|blood tests?|labs?|hba1c|cholesterol|hemoglobin|creatinine)\b.*\b(?:is|are|was|were|shows?|showed|came)\b/i,
  ],
  [
    'medicines',
    either(
      '\\d+ (?:mg|µg|units)|tablets?|pills?|inhaler|insulin|medicines?|medications?|dose|vitamins?|aspirin|paracetamol',
      '(?:once|twice|three times) (?:a|per) day',
      "I take|I(?:'m| am) (?:on|taking)",
      '\\w+(?:pril|sartan|statin|formin|olol|mycin|prazole|profen|oxetine|thyroxine)',
      'miligramos|pastillas?',
    ),
  ],
  ['review', /^no (?!known)/i],
]

export const topicOf = (text: string): Topic | undefined => SIGNS.find(([, sign]) => sign.test(text))?.[0]
