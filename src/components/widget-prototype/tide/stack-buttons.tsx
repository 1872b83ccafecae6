/*
 * Decides which round buttons stand beside the pill and hands each its label, icon and click.
 * Being children of one AnimatePresence with fixed keys, they can animate out one by one when the
 * stack folds or the mode changes. What is open comes from tide; nothing is kept here.
 */
import { AnimatePresence } from 'motion/react'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { formatTodayCount } from '../agenda/agenda-times'
import { TideStackButton } from './tide-stack-button'
import type { Tide } from './use-tide-stack'

/** The round buttons after the pill. */
export function StackButtons({ tide }: { tide: Tide }) {
  const { agenda, clicks, hasPrep, isOpen, mode, sheet } = tide
  // Null means the day isn't known: no count in the name and no badge. An empty day is known and
  // still named, as 'Upcoming · Clear day'.
  const today = agenda.status === 'ready' ? agenda.sessions : null
  // If this button or the prep button is there, the agenda button enters after 0.08 s instead of
  // 0.04 s.
  const hasDictate = isOpen && mode === 'idle'
  const isPrepShown = sheet === 'prepNotes'
  // Stays after a fold while the notes are shown, as it is the button that closes them.
  const hasPrepButton = hasPrep && (isOpen || isPrepShown)
  return (
    <AnimatePresence initial={false}>
      {hasDictate && (
        <TideStackButton
          key="dictate"
          tide={tide}
          labelKey="dictate"
          label={t('widget.stack.dictate')}
          icon={<Icons.AudioLines aria-hidden />}
          onClick={clicks.dictate}
        />
      )}
      {hasPrepButton && (
        <TideStackButton
          key="prep"
          tide={tide}
          labelKey="prep"
          label={t('notch.prepNotes.hint')}
          name={t('visits.prepNotes.label')}
          icon={<Icons.StickyNote aria-hidden />}
          isExpanded={isPrepShown}
          onClick={clicks.prep}
        />
      )}
      {isOpen && (
        <TideStackButton
          key="upcoming"
          tide={tide}
          labelKey="upcoming"
          label={t('widget.stack.upcomingHint')}
          name={[t('widget.stack.upcoming'), ...(today ? [formatTodayCount(today.length)] : [])].join(' · ')}
          count={today?.length}
          icon={<Icons.Calendar aria-hidden />}
          index={hasDictate || hasPrepButton ? 1 : 0}
          isExpanded={sheet === 'agenda'}
          onClick={clicks.upcoming}
        />
      )}
    </AnimatePresence>
  )
}
