import type { ReactNode } from 'react'
import { PageHeader } from '@/components/kit/data/page-header'
import { Icons, type Icon } from '@/components/kit/foundations/icons'
import { Card } from '@/components/kit/status/card'
import { Eyebrow } from '@/components/kit/status/eyebrow'
import { IconBox } from '@/components/kit/status/icon-box'
import { env } from '@/config/environment/env'
import { t } from '@/i18n'
import { IS_DESKTOP_APP, PLATFORM } from '@/utils/client-environment'
import { ResourceCenterTroubleshooting } from './-components/resource-center-troubleshooting'

const STEPS = ['startSession', 'runSession', 'reviewNote', 'linkAndCopy'] as const
const TIPS = ['quietEnvironment', 'templates', 'reviewBeforeExport', 'patientConsent'] as const
const QUESTIONS = ['accuracy', 'languages', 'storage', 'ehr'] as const

const FEATURES = [
  { name: 'aiScribe', icon: Icons.Mic },
  { name: 'patientManagement', icon: Icons.Users },
  { name: 'patientChat', icon: Icons.MessageSquareText },
  { name: 'noteTemplates', icon: Icons.FileText },
  {
    name: 'calendar',
    icon: Icons.Calendar,
    text: env.GOOGLE_CALENDAR_ENABLED ? 'resourceCenter.features.calendar.descriptionWithGoogle' : undefined,
  },
  { name: 'manualNotes', icon: Icons.StickyNote },
  {
    name: 'telehealth',
    icon: Icons.Video,
    text: env.BROWSER_EXTENSION_ENABLED
      ? 'resourceCenter.features.telehealth.descriptionWithExtension'
      : undefined,
  },
  { name: 'dictate', icon: Icons.Keyboard },
  { name: 'desktopWidget', icon: Icons.PanelLeftOpen },
  { name: 'trash', icon: Icons.Trash2 },
] as const

export const ResourceCenterPage = () => (
  <>
    <PageHeader layout="bordered" title={t('resourceCenter.title')} subtitle={t('resourceCenter.subtitle')} />
    <div className="mx-auto grid w-full max-w-4xl grid-cols-[minmax(0,1fr)] gap-10 p-4 md:p-8">
      <Welcome />
      <Section of="gettingStarted">
        <ol className="grid gap-4 sm:grid-cols-2">
          {STEPS.map((name, index) => (
            <li key={name} className="flex gap-3 rounded-xl border border-base-border p-4">
              <span className="grid size-7 shrink-0 place-items-center rounded-full bg-brand-background text-sm font-semibold text-brand-foreground">
                {index + 1}
              </span>
              <Entry
                title={t(`resourceCenter.gettingStarted.steps.${name}.title`)}
                text={t(`resourceCenter.gettingStarted.steps.${name}.description`)}
              />
            </li>
          ))}
        </ol>
      </Section>
      <Section of="features">
        <ul className="grid gap-4 sm:grid-cols-2">
          {FEATURES.map((feature) => (
            <Feature
              key={feature.name}
              icon={feature.icon}
              title={t(`resourceCenter.features.${feature.name}.title`)}
              text={t(
                ('text' in feature && feature.text) ||
                  (`resourceCenter.features.${feature.name}.description` as const),
              )}
            />
          ))}
        </ul>
      </Section>
      <Section of="tips">
        <ul className="divide-y divide-base-border rounded-xl border border-base-border">
          {TIPS.map((name) => (
            <li key={name} className="flex gap-3 p-4">
              <Icons.Check aria-hidden className="mt-0.5 size-4 shrink-0 text-success-foreground-subtle" />
              <Entry
                title={t(`resourceCenter.tips.${name}.title`)}
                text={t(`resourceCenter.tips.${name}.description`)}
              />
            </li>
          ))}
        </ul>
      </Section>
      <Section of="faq">
        <div className="grid gap-4">
          {QUESTIONS.map((name) => (
            <div key={name} className="rounded-xl border border-base-border p-4">
              <Entry
                title={t(`resourceCenter.faq.items.${name}.question`)}
                text={t(`resourceCenter.faq.items.${name}.answer`)}
              />
            </div>
          ))}
        </div>
      </Section>
      {IS_DESKTOP_APP && PLATFORM === 'darwin' && (
        <Section of="troubleshooting">
          <ResourceCenterTroubleshooting />
        </Section>
      )}
    </div>
  </>
)

const Welcome = () => (
  <Card className="grid gap-3 border border-base-border bg-linear-to-br from-brand-background-subtle to-base-background">
    <div className="flex items-center gap-3">
      <IconBox tone="brand" aria-hidden>
        <Icons.Lightbulb />
      </IconBox>
      <div>
        <h2 className="font-semibold">{t('resourceCenter.welcome.title')}</h2>
        <p className="text-sm text-base-foreground-muted">{t('resourceCenter.welcome.subtitle')}</p>
      </div>
    </div>
    <p className="text-sm">{t('resourceCenter.welcome.description')}</p>
  </Card>
)

const HEADINGS = {
  gettingStarted: 'resourceCenter.gettingStarted.subtitle',
  features: 'resourceCenter.features.subtitle',
  tips: 'resourceCenter.tips.subtitle',
  faq: undefined,
  troubleshooting: 'resourceCenter.troubleshooting.subtitle',
} as const

const Section = ({ of, children }: { of: keyof typeof HEADINGS; children: ReactNode }) => {
  const subtitle = HEADINGS[of]
  return (
    <section className="grid grid-cols-[minmax(0,1fr)] gap-4">
      <div className="grid gap-1">
        <Eyebrow>{t(`resourceCenter.${of}.sectionLabel`)}</Eyebrow>
        <h2 className="font-source-serif text-2xl italic">{t(`resourceCenter.${of}.title`)}</h2>
        {subtitle && <p className="text-sm text-base-foreground-muted">{t(subtitle)}</p>}
      </div>
      {children}
    </section>
  )
}

const Entry = ({ title, text }: { title: string; text: string }) => (
  <div className="grid min-w-0 content-start gap-1">
    <h3 className="text-sm font-semibold">{title}</h3>
    <p className="text-sm text-base-foreground-muted">{text}</p>
  </div>
)

const Feature = ({ icon: FeatureIcon, ...entry }: { icon: Icon; title: string; text: string }) => (
  <li className="flex gap-3 rounded-xl border border-base-border p-4">
    <IconBox aria-hidden>
      <FeatureIcon />
    </IconBox>
    <Entry {...entry} />
  </li>
)
