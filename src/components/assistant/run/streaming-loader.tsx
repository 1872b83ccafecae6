import { BrandMark } from '@/components/kit/foundations/brand-mark'
import { StreamingStatus, type StreamingStatusProps } from './streaming-status'

type StreamingLoaderProps = StreamingStatusProps & { hasStatus: boolean }

/** Below an answer that is being written. */
export const StreamingLoader = ({ hasStatus, ...status }: StreamingLoaderProps) => (
  <div data-slot="streaming-loader" className="flex min-h-8 min-w-0 items-center gap-2">
    <BrandMark isThinking className="h-4 w-auto shrink-0" />
    {hasStatus && <StreamingStatus {...status} />}
  </div>
)
