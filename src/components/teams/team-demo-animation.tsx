import type { ReactNode } from 'react'
import { cn } from 'tailwind-variants'
import { Badge } from '@/components/kit/status/badge'
import { Card } from '@/components/kit/status/card'
import { GuestAvatar } from '@/components/kit/data/guest-avatar'
import { Icons } from '@/components/kit/foundations/icons'
import { useRevealSteps } from '@/hooks/use-reveal-steps'
import { t } from '@/i18n'
import {
  TEAM_DEMO_MEMBERS,
  TEAM_DEMO_NOTE_FORMATS,
  TEAM_DEMO_SESSIONS,
  TEAM_DEMO_STEPS,
} from './team-demo-data'

const TEAM_DEMO_STEP_MS = 650

/** How a team works, told in eleven steps: people join, share patients and templates, and one agreement covers all. */
export function TeamDemoAnimation({ teamName }: { teamName: string }) {
  const step = useRevealSteps({ from: 0, to: TEAM_DEMO_STEPS.agreement, stepMs: TEAM_DEMO_STEP_MS })
  return (
    <div role="img" aria-label={t('teams.animation.label')} className="relative w-full max-w-md pt-4">
      <Card
        aria-hidden
        className="@container flex animate-fade-in flex-col gap-6 border border-base-border shadow-lg"
      >
        <TeamHeader teamName={teamName} memberCount={Math.min(step + 1, TEAM_DEMO_MEMBERS.length)} />
        <SharedPatients step={step} />
        <Templates step={step} />
      </Card>
      <Reveal isShown={step >= TEAM_DEMO_STEPS.agreement} className="absolute top-0 right-4">
        <Badge
          color="success"
          fitIcon
          icon={<Icons.ShieldCheck />}
          className="border-success-border shadow-sm"
        >
          {t('teams.animation.baaStamp')}
        </Badge>
      </Reveal>
    </div>
  )
}

const TeamHeader = ({ teamName, memberCount }: { teamName: string; memberCount: number }) => (
  <div className="flex items-center gap-3">
    <span className="grid size-10 shrink-0 place-items-center rounded-md bg-brand-background text-brand-foreground">
      <Icons.Users className="size-5" />
    </span>
    <div className="min-w-0 grow">
      <p className="truncate font-semibold">{teamName}</p>
      <p className="text-sm text-base-foreground-muted">
        {t('teams.animation.members', { count: memberCount })}
      </p>
    </div>
    <div className="flex gap-1">
      {TEAM_DEMO_MEMBERS.map(({ initials, name }, index) => (
        <Reveal key={initials} isShown={index < memberCount}>
          <GuestAvatar initials={initials} label={name} className="text-xs" />
        </Reveal>
      ))}
    </div>
  </div>
)

const SharedPatients = ({ step }: { step: number }) => (
  <div className="flex flex-col gap-2">
    <DemoHeading>{t('teams.animation.sharedPatients')}</DemoHeading>
    {TEAM_DEMO_SESSIONS.map(({ key, member }, index) => (
      <Reveal
        key={key}
        isShown={step >= TEAM_DEMO_STEPS.sessions + index}
        className="flex items-center gap-2 rounded-md border border-base-border px-3 py-2 text-sm"
      >
        <span className="grow truncate font-medium">{t(`teams.animation.sessions.${key}`)}</span>
        <span className="hidden text-xs text-base-foreground-muted @sm:inline">
          {t('teams.animation.seenBy', { name: member.name })}
        </span>
        <GuestAvatar initials={member.initials} label={member.name} size="sm" className="text-[0.5rem]" />
      </Reveal>
    ))}
  </div>
)

const Templates = ({ step }: { step: number }) => (
  <div className="flex flex-col gap-2">
    <DemoHeading>{t('teams.animation.templates')}</DemoHeading>
    <p className="text-xs text-base-foreground-muted">{t('teams.animation.templatesHint')}</p>
    <div className="flex flex-wrap gap-2">
      {TEAM_DEMO_NOTE_FORMATS.map((format, index) => (
        <Reveal key={format} isShown={step >= TEAM_DEMO_STEPS.noteFormats + index}>
          <Badge appearance="outline" color="default">
            {format}
          </Badge>
        </Reveal>
      ))}
      <Reveal isShown={step >= TEAM_DEMO_STEPS.customTemplate}>
        <Badge fitIcon icon={<Icons.Sparkles />}>
          {t('teams.animation.customTemplate')}
        </Badge>
      </Reveal>
    </div>
  </div>
)

const DemoHeading = ({ children }: { children: string }) => (
  <p className="text-xs font-semibold tracking-wide text-base-foreground-placeholder uppercase">{children}</p>
)

type RevealProps = { isShown: boolean; className?: string; children: ReactNode }

const Reveal = ({ isShown, className, children }: RevealProps) => (
  <div
    className={cn(
      'transition-[opacity,translate,scale] duration-500 ease-out',
      !isShown && 'translate-y-3 scale-95 opacity-0',
      className,
    )}
  >
    {children}
  </div>
)
