import type { FileStageLabel } from '@/services/patient-files'

/** How far a file is, or why it goes no further. */
export const UploadStageLabel = ({ stage: { label, isFailed } }: { stage: FileStageLabel }) => (
  <span
    title={label}
    role={isFailed ? 'alert' : 'status'}
    className={
      isFailed
        ? 'truncate text-xs text-danger-foreground-subtle tabular-nums'
        : 'animate-text-sweep truncate bg-linear-to-r from-brand-foreground-subtle via-brand-ring to-brand-foreground-subtle bg-size-[200%_100%] bg-clip-text text-xs text-transparent tabular-nums'
    }
  >
    {label}
  </span>
)
