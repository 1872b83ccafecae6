import { cn } from 'tailwind-variants'
import { ShimmerText } from '@/components/kit/status/shimmer-text'
import type { FileStageLabel } from '@/services/patient-files'

/** How far a file is, or why it goes no further, on one line. */
export function UploadStageLabel({ label, isFailed, className }: FileStageLabel & { className?: string }) {
  const look = cn('truncate text-xs tabular-nums', className)
  return isFailed ? (
    <span title={label} role="alert" className={cn('text-danger-foreground-subtle', look)}>
      {label}
    </span>
  ) : (
    <ShimmerText
      title={label}
      role="status"
      className={cn('from-brand-foreground-subtle to-brand-foreground-subtle', look)}
    >
      {label}
    </ShimmerText>
  )
}
