import { useSyncExternalStore } from 'react'

/**
 * The text of a note while it arrives. Words come much faster than a page can draw, so readers are told once for
 * each frame, and only those that show the text.
 */
export interface StreamingText {
  read: () => string
  subscribe: (onChange: () => void) => () => void
}

export type WritableStreamingText = ReturnType<typeof createStreamingText>

export function createStreamingText() {
  const readers = new Set<() => void>()
  let arrived = ''
  let shown = ''
  let frame: number | undefined

  const show = () => {
    frame = undefined
    shown = arrived
    for (const tell of readers) tell()
  }

  return {
    read: () => shown,
    subscribe(onChange: () => void) {
      readers.add(onChange)
      return () => void readers.delete(onChange)
    },
    append(token: string) {
      arrived += token
      frame ??= requestAnimationFrame(show)
    },
    clear() {
      if (frame !== undefined) cancelAnimationFrame(frame)
      arrived = ''
      show()
    },
  }
}

/** Call it in the component that draws the text: nothing else has to be drawn again. */
export const useStreamingText = ({ subscribe, read }: StreamingText) => useSyncExternalStore(subscribe, read)
