interface MicTrackListeners {
  onEnded: () => void
  onMuted: () => void
  onUnmuted: () => void
}

/** Tells what the platform does to the microphone of a stream, until it is disposed of. */
export function watchMicTrack(stream: MediaStream, { onEnded, onMuted, onUnmuted }: MicTrackListeners) {
  const watch = new AbortController()
  const [track] = stream.getAudioTracks()
  // It may have broken off while the page connected it, and tells that only once.
  if (track?.readyState === 'ended') queueMicrotask(onEnded)
  track?.addEventListener('ended', onEnded, { once: true, signal: watch.signal })
  track?.addEventListener('mute', onMuted, { signal: watch.signal })
  track?.addEventListener('unmute', onUnmuted, { signal: watch.signal })
  return { dispose: () => watch.abort() }
}
