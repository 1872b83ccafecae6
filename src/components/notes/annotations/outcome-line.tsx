import { tv } from 'tailwind-variants'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import type { AnnotationOutcome } from './use-note-annotations'

const OUTCOMES = {
  error: { role: 'alert', icon: <Icons.AlertCircle />, text: 'noteAnnotations.proposeError' },
  empty: { role: 'status', icon: <Icons.Info />, text: 'noteAnnotations.noEdits' },
  outdated: { role: 'status', icon: <Icons.Info />, text: 'noteAnnotations.outdated' },
} as const

const lineVariants = tv({
  base: 'flex items-start gap-1.5 *:[svg]:mt-0.5 *:[svg]:size-4 *:[svg]:shrink-0',
  variants: {
    size: { xs: 'text-xs', sm: 'text-sm' },
    isFailure: { true: 'text-danger-foreground-subtle', false: 'text-base-foreground-muted' },
  },
})

/** Why an instruction brought no edits. */
export function AnnotationOutcomeLine({
  outcome,
  size,
}: {
  outcome: AnnotationOutcome | undefined
  size: 'xs' | 'sm'
}) {
  if (!outcome) return null
  const { role, icon, text } = OUTCOMES[outcome]
  return (
    <p role={role} className={lineVariants({ size, isFailure: outcome === 'error' })}>
      {icon}
      {t(text)}
    </p>
  )
}
