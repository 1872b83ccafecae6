import { tv } from 'tailwind-variants'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { NODE_STATUS, type TimelineNode } from '@/services/assistant'
import { toolIcon } from './tool-icon'

const iconVariants = tv({
  base: 'size-4 shrink-0',
  variants: {
    status: {
      running: 'text-brand-ring',
      ok: 'text-base-foreground-placeholder',
      error: 'text-danger-foreground-subtle',
    },
  },
})

type StepStatusIconProps = Pick<TimelineNode, 'kind' | 'name' | 'status'>

export function StepStatusIcon({ status, ...tool }: StepStatusIconProps) {
  const Drawing = Icons[status === NODE_STATUS.error ? 'TriangleAlert' : toolIcon(tool)]
  return (
    <Drawing
      role="img"
      aria-label={t(`chat.timeline.status.${status}`)}
      className={iconVariants({ status })}
    />
  )
}
