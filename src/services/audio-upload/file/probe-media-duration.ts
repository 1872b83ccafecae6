const AUDIO_PROBE_TIMEOUT_MS = 15_000

export interface ProbedMedia {
  durationSeconds: number
  hasVideo: boolean
}

/** What the browser makes of a file; null when it cannot play it. */
export async function probeMediaDuration(file: File): Promise<ProbedMedia | null> {
  const address = URL.createObjectURL(file)
  const media = document.createElement('video')
  const ended = new AbortController()
  try {
    return await new Promise<ProbedMedia | null>((resolve) => {
      const timer = setTimeout(() => resolve(null), AUDIO_PROBE_TIMEOUT_MS)
      ended.signal.addEventListener('abort', () => clearTimeout(timer))
      const finish = () => {
        const { duration, videoWidth } = media
        const isKnown = Number.isFinite(duration) && duration > 0
        resolve(isKnown ? { durationSeconds: duration, hasVideo: videoWidth > 0 } : null)
      }
      const finishWhenKnown = () => {
        if (media.duration !== Infinity) finish()
      }
      const { signal } = ended
      media.addEventListener('error', () => resolve(null), { signal })
      media.addEventListener(
        'loadedmetadata',
        () => {
          finishWhenKnown()
          if (media.duration !== Infinity) return
          // Some recordings don't say how long they are: at their end the browser knows.
          media.addEventListener('durationchange', finishWhenKnown, { signal })
          media.currentTime = Number.MAX_SAFE_INTEGER
        },
        { signal },
      )
      media.muted = true
      media.preload = 'metadata'
      media.src = address
    })
  } finally {
    ended.abort()
    media.removeAttribute('src')
    media.load()
    URL.revokeObjectURL(address)
  }
}
