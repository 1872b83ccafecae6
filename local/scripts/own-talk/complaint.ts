/**
 * Builds one case-insensitive pattern from three word lists and returns the leftmost match in
 * lower case. A place or quality may stand before a complaint, and a place may also stand before
 * "hurts" or "is sore".
 */
const PLACES = 'chest|back|knee|hip|shoulder|neck|wrist|ear|tooth|stomach|belly|leg|arm|foot|ankle|joint|skin'
const QUALITIES = 'sore|stiff|swollen|dry|runny|blocked|itchy|high|low|abdominal'
const COMPLAINTS =
  '\\w*aches?|pains?|throat|cough|cold|fever|rash|nose|dizziness|dizzy|nausea|vomiting|diarrhea|constipation|' +
  'heartburn|palpitations|numbness|weakness|tired|tiredness|fatigue|insomnia|anxiety|anxious|depress(?:ed|ion)|' +
  'migraines?|swelling|wound|burn|asthma|diabetes|blood pressure|pregnan(?:t|cy)|check-?up|vaccination|prescription'

/**
 * The word boundaries keep "rash" from being found in "crash".
 */
const COMPLAINT = new RegExp(
  `\\b(?:(?:(?:${PLACES}|${QUALITIES}) )?(?:${COMPLAINTS})|(?:${PLACES}) (?:hurts|is sore))\\b`,
  'i',
)

/** What somebody comes with, such as "sore throat". */
export const complaintIn = (text: string): string | undefined => COMPLAINT.exec(text)?.[0].toLowerCase()
