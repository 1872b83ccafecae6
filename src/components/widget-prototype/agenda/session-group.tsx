/*
 * Renders a titled list of sessions, its heading tied to the section by a generated id so that
 * several groups can share a page. The start props go unchanged to the rows.
 */
import { useId } from 'react'
import type { AgendaSession } from './agenda-sessions'
import type { SessionStart } from './session-start'
import { TideSessionRow } from './tide-session-row'

interface SessionGroupProps extends SessionStart {
  title: string
  /**
   * Ids must be unique within a group, since they serve as React keys.
   */
  sessions: readonly AgendaSession[]
}

export function SessionGroup({ title, sessions, ...start }: SessionGroupProps) {
  const titleId = useId()
  return (
    <section aria-labelledby={titleId} className="grid grid-cols-1 gap-1">
      <h3 id={titleId} className="text-xs font-semibold tracking-widest text-base-foreground-muted uppercase">
        {title}
      </h3>
      <ul>
        {sessions.map((session) => (
          <TideSessionRow key={session.id} session={session} {...start} />
        ))}
      </ul>
    </section>
  )
}
