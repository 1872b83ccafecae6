/*
 * Lays out the outcome of an integration step as a public card with one full-width button and, if
 * given, a muted hint below it. The outcome picks the icon and its tone together from `ICONS`.
 */
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { IconBadge } from '@/components/kit/status/icon-badge'
import { PublicResultCard } from '../../-components/public-result-card'

const ICONS = {
  success: { icon: Icons.Check, tone: 'success' },
  info: { icon: Icons.Info, tone: 'brand' },
  failure: { icon: Icons.TriangleAlert, tone: 'danger' },
} as const

type IntegrationResultCardProps = {
  /**
   * Taken from the keys of `ICONS`, so an outcome added there is accepted here without a second
   * list.
   */
  outcome: keyof typeof ICONS
  title: string
  body: string
  backLabel: string
  /** For when the button seems to do nothing, as no page learns whether an application has opened. */
  fallback?: string
  onBack: () => void
}

export const IntegrationResultCard = ({
  outcome,
  title,
  body,
  backLabel,
  fallback,
  onBack,
}: IntegrationResultCardProps) => (
  <PublicResultCard icon={<IconBadge size="lg" {...ICONS[outcome]} />} title={title} body={body}>
    <Button className="w-full" onClick={onBack}>
      {backLabel}
    </Button>
    {fallback && <p className="mt-4 text-sm text-base-foreground-muted">{fallback}</p>}
  </PublicResultCard>
)
