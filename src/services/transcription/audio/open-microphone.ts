import { MIC_PERMISSION_SOURCE } from '@/config/analytics/values'
import {
  listMicrophones,
  MIC_PERMISSION_RESULT,
  noteMicPermissionError,
  reportMicPermissionResult,
} from '@/services/microphone'
import { hasLiveAudio, stopMediaStream } from '@/utils/media-stream'
import { classifyMicError, isMicPermissionDenied, NoMicrophoneError } from '../failures'
import { MIC_SOURCE, type MicSource } from '../records'

/** The platform lists the operating system's default input under this identifier, too. */
const DEFAULT_DEVICE_ID = 'default'

// Noise suppression swallows quiet voices, which the speech service would still have understood.
const MIC_CONSTRAINTS: MediaTrackConstraints = {
  echoCancellation: false,
  noiseSuppression: false,
  autoGainControl: true,
  channelCount: 1,
}

export interface OpenMicrophone {
  source: MicSource
  stream: MediaStream
}

type Candidate = { source: MicSource; constraints: MediaTrackConstraints }
type Devices = Pick<MediaDevices, 'enumerateDevices' | 'getUserMedia'>

/** The system's default first, then what the browser chooses, then every other input. */
export function micCandidates(inputs: readonly Pick<MediaDeviceInfo, 'deviceId'>[]): Candidate[] {
  const exactly = (deviceId: string, source: MicSource): Candidate => ({
    source,
    constraints: { ...MIC_CONSTRAINTS, deviceId: { exact: deviceId } },
  })
  const ids = inputs.map(({ deviceId }) => deviceId)
  const others = ids.filter((id) => id !== '' && id !== DEFAULT_DEVICE_ID)
  return [
    ...(ids.includes(DEFAULT_DEVICE_ID) ? [exactly(DEFAULT_DEVICE_ID, MIC_SOURCE.OS_DEFAULT)] : []),
    { source: MIC_SOURCE.BROWSER_CHOICE, constraints: MIC_CONSTRAINTS },
    ...others.map((id) => exactly(id, MIC_SOURCE.BROWSER_CHOICE)),
  ]
}

/** Opens the first candidate that gives a live track. A refused permission is final and raised at once. */
export async function openMicrophone(devices: Devices = navigator.mediaDevices): Promise<OpenMicrophone> {
  const listed = await listMicrophones(devices)
  let failure: unknown
  for (const { source, constraints } of micCandidates(listed ?? [])) {
    try {
      const stream = await devices.getUserMedia({ audio: constraints })
      reportMicPermissionResult(MIC_PERMISSION_RESULT.GRANTED, MIC_PERMISSION_SOURCE.RECORDING)
      if (hasLiveAudio(stream)) return { source, stream }
      stopMediaStream(stream)
    } catch (error) {
      if (isMicPermissionDenied(classifyMicError(error))) {
        noteMicPermissionError(error, MIC_PERMISSION_SOURCE.RECORDING)
        throw error
      }
      if (!constraints.deviceId) failure = error
    }
  }
  throw failure ?? new NoMicrophoneError('No live microphone could be opened')
}
