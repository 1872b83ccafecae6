export const hasLiveAudio = (stream: MediaStream) =>
  stream.getAudioTracks().some(({ readyState }) => readyState === 'live')

export function stopMediaStream(stream: MediaStream) {
  for (const track of stream.getTracks()) track.stop()
}
