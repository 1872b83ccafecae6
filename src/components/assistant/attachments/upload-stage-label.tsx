import { ShimmerText } from '@/components/kit/status/shimmer-text'
import type { FileStageLabel } from '@/services/patient-files'

/** How far a file is, or why it goes no further. */
export const UploadStageLabel = ({ stage: { label, isFailed } }: { stage: FileStageLabel }) =>
  isFailed ? (
    <span title={label} role="alert" className="truncate text-xs text-danger-foreground-subtle tabular-nums">
      {label}
    </span>
  ) : (
    <ShimmerText
      title={label}
      role="status"
      className="truncate from-brand-foreground-subtle to-brand-foreground-subtle text-xs tabular-nums"
    >
      {label}
    </ShimmerText>
  )
