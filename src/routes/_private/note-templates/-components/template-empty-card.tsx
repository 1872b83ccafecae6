import { Button } from '@/components/kit/actions/button'
import type { Icon } from '@/components/kit/foundations/icons'
import { EmptyState } from '@/components/kit/status/empty-state'

type TemplateEmptyCardProps = {
  icon: Icon
  title: string
  body: string
  actionLabel: string
  onAction: () => void
}

export const TemplateEmptyCard = ({ icon, title, body, actionLabel, onAction }: TemplateEmptyCardProps) => (
  <EmptyState
    icon={icon}
    title={title}
    description={body}
    action={
      <Button variant="secondary" onClick={onAction}>
        {actionLabel}
      </Button>
    }
  />
)
