import { TAB_CAPTURE_FAILURE } from '@/config/analytics/values'
import { pause } from '@/utils/waiting'

const TAB_PLAYBACK_RESUME_WAIT_MS = 1_000

/** A tab that is captured falls silent. This page plays it instead, as soon as the browser lets it. */
export async function playTabSound(stream: MediaStream) {
  let context: AudioContext | undefined
  try {
    context = new AudioContext()
    new MediaStreamAudioSourceNode(context, { mediaStream: stream }).connect(context.destination)
    if (context.state === 'suspended')
      await Promise.race([context.resume(), pause(TAB_PLAYBACK_RESUME_WAIT_MS)])
    if (isRunning(context)) return context
  } catch {
    void context?.close().catch(() => {})
    return TAB_CAPTURE_FAILURE.PLAYBACK_FAILED
  }
  void context.close().catch(() => {})
  return TAB_CAPTURE_FAILURE.AUDIO_BLOCKED
}

/** The browser changes the state while the page waits. */
const isRunning = ({ state }: AudioContext) => state === 'running'
