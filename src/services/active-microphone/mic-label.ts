import { listMicrophones, type DeviceList } from '@/services/microphone'
import { MIC_SOURCE, type TranscriptionEngine } from '@/services/transcription/records'

export const MIC_LABEL_STATE = {
  NAMED: 'named',
  /** In use, but the browser keeps its name to itself. */
  UNNAMED: 'unnamed',
  ABSENT: 'absent',
  /** The recording lost it and found no other. */
  LOST: 'lost',
} as const

export type MicLabel =
  | { state: typeof MIC_LABEL_STATE.NAMED; label: string }
  | { state: Exclude<(typeof MIC_LABEL_STATE)[keyof typeof MIC_LABEL_STATE], 'named'> }

export const UNNAMED_MIC: MicLabel = { state: MIC_LABEL_STATE.UNNAMED }

const named = (label = ''): MicLabel => (label === '' ? UNNAMED_MIC : { state: MIC_LABEL_STATE.NAMED, label })

type Microphone = Pick<TranscriptionEngine, 'getMicSource' | 'getMicDeviceId' | 'isMicUnavailable'>

/** Names the input that the recording uses, or the one that the next recording will use. */
export async function readMicLabel(microphone: Microphone, devices: DeviceList): Promise<MicLabel> {
  if (microphone.isMicUnavailable()) return { state: MIC_LABEL_STATE.LOST }
  const inputs = await listMicrophones(devices)
  if (!inputs) return UNNAMED_MIC
  if (inputs.length === 0) return { state: MIC_LABEL_STATE.ABSENT }
  if (microphone.getMicSource() === MIC_SOURCE.BROWSER_CHOICE) {
    return named(inputs.find(({ deviceId }) => deviceId === microphone.getMicDeviceId())?.label)
  }
  return named(systemDefaultLabel(inputs))
}

/** The entry for the system's default carries the name of a device that is listed once more under its own. */
function systemDefaultLabel(inputs: readonly MediaDeviceInfo[]) {
  const systemDefault = inputs.find(({ deviceId }) => deviceId === 'default')
  const device = inputs.find(
    ({ deviceId, groupId }) => deviceId !== 'default' && groupId === systemDefault?.groupId,
  )
  return device?.label ?? systemDefault?.label
}

const HEADSET = /airpods|headset|headphone|earbud|earphone|\bbuds\d*\b|hands[ -]?free|\bAG Audio\b/i

/** The name of a microphone that sits on the head, so that the loudspeakers are likely silent. */
export const headsetLabelOf = (microphone: MicLabel) =>
  microphone.state === MIC_LABEL_STATE.NAMED && HEADSET.test(microphone.label) ? microphone.label : null
