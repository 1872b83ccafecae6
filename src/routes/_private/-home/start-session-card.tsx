import { useNavigate } from '@tanstack/react-router'
import { useId } from 'react'
import { Icons } from '@/components/kit/foundations/icons'
import { Card } from '@/components/kit/status/card'
import { StartNewSessionMenu } from '@/components/start-session/start-new-session-menu'
import { t } from '@/i18n'
import { useCanRecordSessions } from '@/services/teams'

/** In place of an empty week. */
export function StartSessionCard() {
  const titleId = useId()
  const navigate = useNavigate()
  if (!useCanRecordSessions()) return null
  return (
    <Card
      role="region"
      aria-labelledby={titleId}
      className="flex flex-col items-center gap-4 border border-base-border py-10 text-center shadow-none max-md:py-8"
    >
      <MicrophoneTurningWaveform />
      <div className="grid justify-items-center gap-1">
        <h2 id={titleId} className="text-lg font-semibold">
          {t('home.empty.start.title')}
        </h2>
        <p className="max-w-md text-sm text-balance text-base-foreground-muted">
          {t('home.empty.start.body')}
        </p>
      </div>
      <StartNewSessionMenu
        variant="primary"
        onSchedule={() => void navigate({ to: '/calendar', search: { schedule: 'now' } })}
      />
    </Card>
  )
}

const BARS = [
  { height: 8, delay: 0 },
  { height: 16, delay: 0.15 },
  { height: 22, delay: 0.3 },
  { height: 16, delay: 0.45 },
  { height: 8, delay: 0.6 },
]

const MicrophoneTurningWaveform = () => (
  <span
    aria-hidden
    className="relative grid size-14 place-items-center rounded-full bg-brand-background-subtle text-brand-foreground-subtle"
  >
    <Icons.Mic className="size-6 motion-safe:animate-fade-out motion-safe:[animation-delay:1.5s]" />
    <span className="absolute inset-0 flex items-center justify-center gap-0.75 motion-reduce:hidden motion-safe:animate-fade-in motion-safe:[animation-delay:1.5s] motion-safe:[animation-fill-mode:backwards]">
      {BARS.map(({ height, delay }) => (
        <span
          key={delay}
          className="w-0.75 animate-pulse rounded-full bg-current"
          style={{ height, animationDelay: `${delay}s` }}
        />
      ))}
    </span>
  </span>
)
