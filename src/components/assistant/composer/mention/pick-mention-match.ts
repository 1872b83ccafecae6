import type { MentionPatient } from './use-mention-patients'

/** Whom a typed name means when nobody was chosen: the only one found, or the one who is called exactly so. */
export function pickMentionMatch(
  patients: readonly MentionPatient[],
  typed: string,
): MentionPatient | undefined {
  if (patients.length === 1) return patients[0]
  const name = typed.trim().toLowerCase()
  const [match, namesake] = patients.filter((patient) => patient.name.toLowerCase() === name)
  return namesake ? undefined : match
}
