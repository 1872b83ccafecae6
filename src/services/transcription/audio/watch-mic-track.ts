interface MicTrackListeners {
  onEnded: () => void
  onMuted: () => void
  onUnmuted: () => void
}

/** Tells what the platform does to the microphone of a stream, until it is disposed of. */
export function watchMicTrack(stream: MediaStream, { onEnded, onMuted, onUnmuted }: MicTrackListeners) {
  const watch = new AbortController()
  const [track] = stream.getAudioTracks()
  track?.addEventListener('ended', onEnded, { once: true, signal: watch.signal })
  track?.addEventListener('mute', onMuted, { signal: watch.signal })
  track?.addEventListener('unmute', onUnmuted, { signal: watch.signal })
  return { dispose: () => watch.abort() }
}
