import { pause } from '@/utils/waiting'

export type DeviceList = Pick<MediaDevices, 'enumerateDevices'>

/**
 * Firefox answers this only while somebody looks at the page, though it opens microphones at any time. Nobody waits for
 * that: they get what it said last.
 */
const LONGEST_WAIT_MS = 500
const lastAnswers = new WeakMap<DeviceList, MediaDeviceInfo[]>()

/** Null where the browser has told none yet. */
export async function listMicrophones(devices: DeviceList): Promise<MediaDeviceInfo[] | null> {
  const answer = devices.enumerateDevices().then((listed) => {
    const microphones = listed.filter(({ kind }) => kind === 'audioinput')
    lastAnswers.set(devices, microphones)
    return microphones
  })
  const lastAnswer = pause(LONGEST_WAIT_MS).then(() => lastAnswers.get(devices) ?? null)
  return Promise.race([answer, lastAnswer]).catch(() => null)
}
