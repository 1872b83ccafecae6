import { TAB_CAPTURE_FAILURE } from '@/config/analytics/values'
import { pause } from '@/utils/waiting'

const TAB_PLAYBACK_RESUME_WAIT_MS = 1_000

/** The types of the platform don't know these members yet. */
interface PlaybackContext extends AudioContext {
  sinkId: unknown
  setSinkId: (deviceId: string) => Promise<void>
}

/** One call at a time is played, on the device of this name; null for the one that the computer plays all else on. */
let playing: AudioContext | null = null
let output: string | null = null

/** A tab that is captured falls silent. This page plays it instead, as soon as the browser lets it. */
export async function playTabSound(stream: MediaStream) {
  let context: AudioContext | undefined
  try {
    context = new AudioContext()
    playing = context
    await chooseDevice()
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

/** Where the clinician chose to hear the patient, in the call's own settings. Also for a call that is about to play. */
export async function playCallOn(chosenOutput: string | null) {
  output = chosenOutput
  navigator.mediaDevices.addEventListener('devicechange', chooseDevice)
  await chooseDevice()
}

/** A headset that is pulled out gives way to what the computer plays on, and comes back. */
async function chooseDevice() {
  if (!playing || playing.state === 'closed' || !canChooseDevice(playing)) return
  const devices = await navigator.mediaDevices.enumerateDevices()
  const device = devices.find(({ kind, label }) => kind === 'audiooutput' && label === output)
  const deviceId = device?.deviceId ?? ''
  if (deviceId !== playing.sinkId) await playing.setSinkId(deviceId).catch(() => {})
}

const canChooseDevice = (context: AudioContext): context is PlaybackContext => 'setSinkId' in context
