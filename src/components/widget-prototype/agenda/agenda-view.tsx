/*
 * Draws whichever state the agenda is in: placeholders while loading, the session list when ready,
 * otherwise a status block with a button. The block's texts are looked up by status name, so a new
 * status of that sort needs a title, a description and an action text.
 */
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { requestLoginFromWidget, showMainWindow } from '../session/session-actions'
import { AgendaSkeleton } from './agenda-skeleton'
import type { AgendaState } from './agenda-state'
import { TideSessionList, type TideSessionListProps } from './tide-session-list'
import { WidgetStatusBlock } from './widget-status-block'

/**
 * The list accepts a ready agenda alone; here the prop is widened to every state, and the list's
 * other props are passed through.
 */
type AgendaViewProps = Omit<TideSessionListProps, 'agenda'> & { agenda: AgendaState }

/**
 * `error` has no entry because its button calls the `retry` that the state itself carries.
 */
const BLOCKS = {
  updateRequired: { icon: Icons.RefreshCw, onAct: showMainWindow },
  signedOut: { icon: Icons.Lock, onAct: requestLoginFromWidget },
  cannotRecord: { icon: Icons.Lock, onAct: showMainWindow },
  baaRequired: { icon: Icons.ShieldCheck, onAct: showMainWindow },
}

export function AgendaView({ agenda, ...list }: AgendaViewProps) {
  if (agenda.status === 'loading') return <AgendaSkeleton />
  if (agenda.status === 'ready') return <TideSessionList agenda={agenda} {...list} />

  // Just `error` and the keys of `BLOCKS` can get this far, which is why the lookup needs no
  // fallback.
  const { icon, onAct, isRetrying } =
    agenda.status === 'error'
      ? { icon: Icons.TriangleAlert, onAct: agenda.retry, isRetrying: agenda.isRetrying }
      : { ...BLOCKS[agenda.status], isRetrying: false }
  return (
    <WidgetStatusBlock
      icon={icon}
      title={t(`widget.sessions.${agenda.status}.title`)}
      description={t(`widget.sessions.${agenda.status}.description`)}
      action={
        <Button variant="secondary" size="sm" isLoading={isRetrying} onClick={onAct}>
          {t(`widget.sessions.${agenda.status}.action`)}
        </Button>
      }
    />
  )
}
