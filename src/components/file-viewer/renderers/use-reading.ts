import { useEffect, useState } from 'react'

type Reading<Content> = { status: 'working' } | { status: 'failed' } | { status: 'read'; content: Content }

export type ReadContent<Content> = (
  blob: Blob,
  options: { isCompact: boolean; signal: AbortSignal },
) => Promise<Content>

/** Reads a file for as long as it is shown. What it opens ends with the signal; what comes later changes nothing. */
export function useReading<Content>(
  blob: Blob,
  isCompact: boolean,
  read: ReadContent<Content>,
): Reading<Content> {
  const [reading, setReading] = useState<Reading<Content>>({ status: 'working' })
  useEffect(() => {
    const shown = new AbortController()
    const { signal } = shown
    const end = (result: Reading<Content>) => {
      if (!signal.aborted) setReading(result)
    }
    read(blob, { isCompact, signal }).then(
      (content) => end({ status: 'read', content }),
      () => end({ status: 'failed' }),
    )
    return () => shown.abort()
  }, [blob, isCompact, read])
  return reading
}
