/*
 * Draws the card for the session that comes next, with how soon it starts, its time range, its
 * name and a start button. It keeps no state: the wording follows the `now` it is given, and a
 * click hands the session back through `onStart`.
 */
import { cn } from 'tailwind-variants'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { hasMeetingAddress, type AgendaSession } from './agenda-sessions'
import { formatRelativeStart, formatTimeRange } from './agenda-times'
import { getStartLabelKey, type SessionStart } from './session-start'

interface TideNextSessionProps extends SessionStart {
  session: AgendaSession
  /**
   * The caller has to pass a fresh time as it moves on, or the countdown stands still.
   */
  now: Date
}

export function TideNextSession({ session, isSessionLive, isPending, now, onStart }: TideNextSessionProps) {
  // The dot's colour below depends on this being exactly 'now'; rewording it in
  // `formatRelativeStart` would leave the dot in its waiting colour.
  const startsIn = formatRelativeStart(now, session.startAt)
  const name = session.name ?? t('widget.sessions.untitled')
  // A live session outranks a meeting in the label, while the icon still shows a camera for a
  // session with a meeting address.
  const label = t(getStartLabelKey(session, isSessionLive, 'reminders.popup.startSession'))
  return (
    <div className="grid grid-cols-1 justify-items-start gap-2 rounded-lg bg-brand-background-muted p-3">
      <p className="flex items-center gap-1.5 text-xs text-base-foreground-muted">
        <span
          aria-hidden
          className={cn('size-1.5 rounded-full', startsIn === 'now' ? 'bg-success-ring' : 'bg-brand-ring')}
        />
        <span className="inline-block font-semibold text-base-foreground first-letter:uppercase">
          {startsIn}
        </span>
        <span className="tabular-nums">{formatTimeRange(session.startAt, session.endAt)}</span>
      </p>
      <p className="ph-no-capture max-w-full text-sm font-semibold">{name}</p>
      <Button
        variant="secondary"
        size="sm"
        disabled={isPending}
        aria-label={`${label} ${name}`}
        PrefixIcon={hasMeetingAddress(session) ? <Icons.Video /> : <Icons.Mic />}
        onClick={() => onStart(session)}
      >
        {label}
      </Button>
    </div>
  )
}
