export interface MentionQuery {
  /** What stands after the "@"; null without one. */
  query: string | null
  /** A message names one patient, and only in a chat about the practice. */
  isAllowed: boolean
  /** Found nobody. Whoever writes on after it writes a sentence. */
  deadQuery: string | null
}

export const hasSeveralWords = (query: string) => /\s/.test(query)

export function isMentionOpen({ query, isAllowed, deadQuery }: MentionQuery): boolean {
  if (query === null) return false
  if (!hasSeveralWords(query)) return true
  return isAllowed && !(deadQuery !== null && query.startsWith(deadQuery))
}
