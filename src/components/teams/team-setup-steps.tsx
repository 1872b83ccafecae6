import { cn } from 'tailwind-variants'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'

const TEAM_SETUP_STEPS = [
  { key: 'team', icon: Icons.Users, labelKey: 'teams.steps.team' },
  { key: 'baa', icon: Icons.Shield, labelKey: 'teams.settings.info.baa' },
] as const

export type TeamSetupStep = (typeof TEAM_SETUP_STEPS)[number]['key']

const MARKER = {
  done: 'bg-disable-background text-disable-foreground',
  current: 'bg-brand-background text-brand-foreground',
  upcoming: 'bg-base-border text-base-foreground-muted',
}

export function TeamSetupSteps({ current }: { current: TeamSetupStep }) {
  const currentIndex = TEAM_SETUP_STEPS.findIndex(({ key }) => key === current)
  return (
    <ol
      aria-label={t('teams.steps.ariaLabel')}
      className="flex items-center justify-center gap-3 text-sm font-medium"
    >
      {TEAM_SETUP_STEPS.map(({ key, icon, labelKey }, index) => {
        const state = index < currentIndex ? 'done' : index === currentIndex ? 'current' : 'upcoming'
        const StepIcon = state === 'done' ? Icons.Check : icon
        return (
          <li
            key={key}
            aria-current={state === 'current' ? 'step' : undefined}
            className={cn(
              'flex min-w-0 items-center gap-2',
              state === 'done' && 'text-disable-foreground',
              state === 'upcoming' && 'text-base-foreground-muted',
              index > 0 && 'before:h-px before:w-6 before:shrink-0 before:bg-base-border before:content-[""]',
            )}
          >
            <span className={cn('grid size-7 shrink-0 place-items-center rounded-full', MARKER[state])}>
              <StepIcon aria-hidden className="size-4" />
            </span>
            {t(labelKey)}
          </li>
        )
      })}
    </ol>
  )
}
