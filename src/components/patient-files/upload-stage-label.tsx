import { cn } from 'tailwind-variants'
import type { FileStageLabel } from '@/services/patient-files'

/** What happens to a file, or what went wrong with it, on one line. */
export const UploadStageLabel = ({ label, isFailed }: FileStageLabel) => (
  <span
    role={isFailed ? 'alert' : 'status'}
    title={label}
    className={cn(
      'block truncate text-xs max-md:whitespace-normal',
      isFailed
        ? 'text-danger-foreground-subtle'
        : 'animate-pulse text-brand-foreground-subtle motion-reduce:animate-none',
    )}
  >
    {label}
  </span>
)
