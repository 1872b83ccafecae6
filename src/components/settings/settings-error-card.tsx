import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Card } from '@/components/kit/status/card'

type SettingsErrorCardProps = {
  title?: string
  description: string
  retryLabel: string
  isRetrying?: boolean
  onRetry: () => void
}

/** In place of settings that could not be loaded. */
export const SettingsErrorCard = ({
  title,
  description,
  retryLabel,
  isRetrying,
  onRetry,
}: SettingsErrorCardProps) => (
  <Card role="alert" className="grid justify-items-start gap-2 border border-base-border">
    <p className="flex items-center gap-2 font-semibold">
      <Icons.TriangleAlert aria-hidden className="size-5 shrink-0 text-danger-foreground-subtle" />
      {title}
    </p>
    <p className="text-sm text-base-foreground-muted">{description}</p>
    <Button variant="secondary" size="sm" className="mt-2" isLoading={isRetrying} onClick={onRetry}>
      {retryLabel}
    </Button>
  </Card>
)
