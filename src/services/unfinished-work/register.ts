import { pause } from '@/utils/waiting'

/**
 * What this page holds that nobody else has yet: a recording, typed words, a file on its way. Whoever makes something
 * of the kind registers it; whatever would take the page or its person away asks here first. So a question comes
 * exactly when something would be lost, and says what.
 */

export type WorkKind =
  /** A session that is open on this page. */
  | 'session'
  /** Sound or a recorded file that the backend doesn't have. */
  | 'audio'
  | 'file'
  | 'note'
  | 'template'
  /** Anything else that was written. */
  | 'text'

/** A session expires unasked, and whoever comes back finds what stayed on this page. */
export type WayOut = 'leavingPage' | 'signingOut' | 'sessionExpiring' | 'closing'

export interface UnfinishedWork {
  kind: WorkKind
  isUnfinished: () => boolean
  /** Saves or sends it. Missing where only the person can. What it can't finish waits on this page for its person. */
  finish?: () => Promise<unknown>
  isLostBy: (wayOut: WayOut) => boolean
  /** What was typed, in case its record goes away. */
  words?: () => string
  /** For work whose page asks a question of its own before another page takes its place. Answers whether to go. */
  askToLeave?: () => Promise<boolean>
}

const register = new Set<UnfinishedWork>()

/** Gives the function that takes it back. */
export function registerUnfinishedWork(work: UnfinishedWork) {
  register.add(work)
  return () => void register.delete(work)
}

export const unfinishedWork = () => [...register].filter((work) => work.isUnfinished())

export const workLostBy = (wayOut: WayOut) => unfinishedWork().filter((work) => work.isLostBy(wayOut))

/** Finishes what can be finished, but keeps nobody waiting for longer than that. */
export async function finishWork({ withinMs }: { withinMs: number }) {
  const finishing = unfinishedWork().map(async ({ finish }) => finish?.())
  await Promise.race([Promise.allSettled(finishing), pause(withinMs)])
}
