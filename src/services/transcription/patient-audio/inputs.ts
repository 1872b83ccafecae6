import { desktopBridge } from '@/config/environment/desktop-bridge'
import { stopMediaStream } from '@/utils/media-stream'
import { createLevelWindow } from '../audio/level-window'
import { INT16_FULL_SCALE, rmsLevel } from '../audio/pcm'
import type { PcmChunk } from '../records'
import { createPatientAudioMixer } from './mixer'

/** One way of hearing the remote party; made for one capture, started and stopped once. */
export interface PatientAudioInput {
  /** Fails when the other side cannot be heard. `onLost` is told when it is heard no longer, though nobody ended it. */
  start: (onLost: () => void) => Promise<void>
  stop: () => Promise<void>
  /** Adds the other side up with the microphone on the audio thread, where a busy page delays neither. */
  joinMicrophone?: (microphone: AudioNode) => void
  /** Adds the other side where only the page gets its sound. */
  mix?: (microphone: PcmChunk) => PcmChunk
  /** 0 to 32,768. */
  lastPatientLevel: () => number
}

/** A call or meeting tab. The tracks stay their owner's. */
export function connectStream(context: AudioContext, stream: MediaStream): PatientAudioInput {
  const level = createLevelWindow(context)
  let source: AudioNode | undefined
  return {
    async start() {
      source = new MediaStreamAudioSourceNode(context, { mediaStream: stream })
    },
    async stop() {
      source?.disconnect()
    },
    joinMicrophone(microphone) {
      source?.disconnect()
      source?.connect(level.node)
      source?.connect(microphone)
    },
    lastPatientLevel: () => rmsLevel(level.read()) * INT16_FULL_SCALE,
  }
}

/** Without video the browser captures no display; the picture is dropped at once. */
const DISPLAY_LOOPBACK_REQUEST: DisplayMediaStreamOptions = { video: true, audio: true }

/** Everything that a Windows computer plays, through the desktop application. */
export function openDisplayLoopback(
  context: AudioContext,
  devices: Pick<MediaDevices, 'getDisplayMedia'> = navigator.mediaDevices,
): PatientAudioInput {
  let stream: MediaStream | undefined
  let input: PatientAudioInput | undefined
  return {
    async start(onLost) {
      const captured = await devices.getDisplayMedia(DISPLAY_LOOPBACK_REQUEST)
      for (const track of captured.getVideoTracks()) {
        track.stop()
        captured.removeTrack(track)
      }
      stream = captured
      const [track] = captured.getAudioTracks()
      if (!track) throw new Error('Display capture returned no loopback audio track')
      // It belongs to one output device: a headset that is plugged in ends it.
      track.addEventListener('ended', onLost, { once: true })
      input = connectStream(context, captured)
      await input.start(onLost)
    },
    async stop() {
      await input?.stop()
      input = undefined
      if (stream) stopMediaStream(stream)
      stream = undefined
    },
    joinMicrophone: (microphone) => input?.joinMicrophone?.(microphone),
    lastPatientLevel: () => input?.lastPatientLevel() ?? 0,
  }
}

/** The shell captures for the newest input alone: an older one that ends late must leave that capture be. */
let newestMacInput: PatientAudioInput | undefined

/** Everything that a Mac plays, captured by the desktop shell. */
export function createMacSystemAudioSource(bridge = desktopBridge()): PatientAudioInput {
  const mixer = createPatientAudioMixer()
  let unsubscribe = () => {}
  const input: PatientAudioInput = {
    async start(onLost) {
      newestMacInput = input
      const listening = [
        bridge?.onSystemAudioData((bytes) => mixer.pushBytes(bytes)),
        bridge?.onSystemAudioError(onLost),
      ]
      unsubscribe = () => listening.forEach((end) => end?.())
      await bridge?.startSystemAudio()
    },
    async stop() {
      unsubscribe()
      mixer.reset()
      if (newestMacInput === input) await bridge?.stopSystemAudio()
    },
    mix: mixer.mix,
    lastPatientLevel: mixer.lastPatientLevel,
  }
  return input
}
