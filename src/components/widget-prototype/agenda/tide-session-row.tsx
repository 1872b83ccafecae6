/*
 * Draws a compact agenda row with a start time, a name and an arrow button that shows on hover or
 * focus. The button is the row's sole control, and its click hands the session to `onStart`.
 */
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import type { AgendaSession } from './agenda-sessions'
import { formatRowTime } from './agenda-times'
import { getStartLabelKey, type SessionStart } from './session-start'

type TideSessionRowProps = SessionStart & { session: AgendaSession }

/** A click anywhere on it starts the session. */
export function TideSessionRow({ session, isSessionLive, isPending, onStart }: TideSessionRowProps) {
  const name = session.name ?? t('widget.sessions.untitled')
  // The arrow has no visible text, so this label together with the name is what a screen reader
  // announces.
  const label = t(getStartLabelKey(session, isSessionLive, 'widget.sessions.start'))
  // The button stays `static` so that its absolute `before` layer is placed against the `relative`
  // row and fills it; a positioned button would shrink the click area to itself. At rest it is
  // transparent and has no width, but is not hidden, so the keyboard can still reach it.
  return (
    <li
      className={[
        'group relative -mx-2 flex min-h-9 items-center gap-2 rounded-md px-2 text-sm',
        'hover:bg-base-background-hover',
      ].join(' ')}
    >
      <time
        dateTime={session.startAt.toISOString()}
        className="w-16 shrink-0 text-xs font-semibold tabular-nums"
      >
        {formatRowTime(session.startAt)}
      </time>
      <span className="ph-no-capture min-w-0 grow truncate">{name}</span>
      <IconButton
        icon={<Icons.ArrowRight />}
        size="xs"
        variant="secondary"
        className={[
          'static w-0 rounded-full opacity-0 group-focus-within:w-6 group-focus-within:opacity-100',
          'group-hover:w-6 group-hover:opacity-100',
          'before:absolute before:inset-0',
        ].join(' ')}
        disabled={isPending}
        aria-label={`${label} ${name}`}
        onClick={() => onStart(session)}
      />
    </li>
  )
}
