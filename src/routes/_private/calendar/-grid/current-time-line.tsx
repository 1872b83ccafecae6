import { useNow } from '@/hooks/use-now'
import { t } from '@/i18n'
import { minuteOf, toPercent } from './day-minutes'

export const CurrentTimeLine = () => (
  <div
    role="img"
    aria-label={t('visits.calendar.currentTime')}
    className="pointer-events-none absolute inset-x-0 z-10 h-px bg-danger-ring"
    style={{ top: `${toPercent(minuteOf(useNow()))}%` }}
  >
    <span className="absolute top-1/2 left-0 size-2 -translate-1/2 rounded-full bg-danger-ring" />
  </div>
)
