/** An invented clinic, to show how a team works. */

export const TEAM_DEMO_MEMBERS = [
  { initials: 'AR', name: 'Ana Ruiz' },
  { initials: 'SO', name: 'Sofia Ortega' },
  { initials: 'MC', name: 'Marcus Cole' },
  { initials: 'JL', name: 'June Lambert' },
] as const

const [ana, sofia, marcus] = TEAM_DEMO_MEMBERS

export const TEAM_DEMO_SESSIONS = [
  { key: 'intake', member: sofia },
  { key: 'followUp', member: marcus },
  { key: 'physical', member: ana },
] as const

export const TEAM_DEMO_NOTE_FORMATS = ['SOAP', 'DAP', 'BIRP']

const sessionsStep = TEAM_DEMO_MEMBERS.length
const noteFormatsStep = sessionsStep + TEAM_DEMO_SESSIONS.length
const customTemplateStep = noteFormatsStep + TEAM_DEMO_NOTE_FORMATS.length

/** When each part begins to appear; the agreement comes last. */
export const TEAM_DEMO_STEPS = {
  sessions: sessionsStep,
  noteFormats: noteFormatsStep,
  customTemplate: customTemplateStep,
  agreement: customTemplateStep + 1,
}
