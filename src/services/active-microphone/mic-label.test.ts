import { expect, test, vi } from 'vitest'
import { MIC_SOURCE, type MicSource } from '@/services/transcription/records'
import { headsetLabelOf, readMicLabel } from './mic-label'
import { createMicLabelStore } from './mic-label-store'

const input = (
  deviceId: string,
  label: string,
  groupId = deviceId,
  kind: MediaDeviceKind = 'audioinput',
): MediaDeviceInfo => ({ kind, deviceId, label, groupId, toJSON: () => label })

const SPEAKERS = input('speakers', 'Speakers', 'usb', 'audiooutput')
const DESK = input('desk', 'Desk microphone', 'usb')
const HEADSET = input('headset', 'AirPods Pro')
const DEFAULT = input('default', 'Default - Desk microphone', 'usb')

const { OS_DEFAULT, BROWSER_CHOICE } = MIC_SOURCE

test.each([
  ['the system default by its own name', OS_DEFAULT, [DEFAULT, HEADSET, DESK], 'Desk microphone'],
  ['a default that is listed once', OS_DEFAULT, [DEFAULT, HEADSET], 'Default - Desk microphone'],
  ['the one that the browser chose', BROWSER_CHOICE, [DEFAULT, HEADSET, DESK], 'AirPods Pro'],
  ['none without a default', OS_DEFAULT, [DESK], null],
  ['none before the browser tells names', OS_DEFAULT, [input('', '')], null],
])('names %s', async (_, source: MicSource, devices, label) => {
  const microphone = {
    getMicSource: () => source,
    getMicDeviceId: () => HEADSET.deviceId,
    isMicUnavailable: () => false,
  }
  const found = await readMicLabel(microphone, { enumerateDevices: () => Promise.resolve(devices) })
  expect(found).toEqual(label ? { state: 'named', label } : { state: 'unnamed' })
})

test.each([
  ['lost', true, () => Promise.resolve([DESK])],
  ['absent', false, () => Promise.resolve([SPEAKERS])],
  ['unnamed', false, () => Promise.reject(new Error('no permission'))],
])('says that the microphone is %s', async (state, isMicUnavailable, enumerateDevices) => {
  const microphone = {
    getMicSource: () => MIC_SOURCE.NONE,
    getMicDeviceId: () => undefined,
    isMicUnavailable: () => isMicUnavailable,
  }
  expect(await readMicLabel(microphone, { enumerateDevices })).toEqual({ state })
})

test('a microphone gets its name although the first list of the day comes later than anybody waits for it', async () => {
  vi.useFakeTimers()
  let answer: (listed: MediaDeviceInfo[]) => void = () => {}
  const list = new Promise<MediaDeviceInfo[]>((resolve) => (answer = resolve))
  const devices = Object.assign(new EventTarget(), { enumerateDevices: () => list })
  const engine = {
    on: () => () => {},
    getMicSource: () => OS_DEFAULT,
    getMicDeviceId: () => undefined,
    isMicUnavailable: () => false,
  }
  const store = createMicLabelStore(engine, devices)
  await vi.runAllTimersAsync()
  expect(store.getSnapshot()).toEqual({ state: 'unnamed' })

  answer([DEFAULT, DESK])
  await vi.runAllTimersAsync()
  expect(store.getSnapshot()).toEqual({ state: 'named', label: 'Desk microphone' })
})

test.each([
  ['AirPods Pro', true],
  ['Galaxy Buds2', true],
  ['Car hands-free', true],
  ['Handsfree AG Audio', true],
  ['MacBook Pro Microphone', false],
  ['Budsin Studio', false],
])('%s sits on the head: %s', (label, isHeadset) => {
  expect(headsetLabelOf({ state: 'named', label })).toBe(isHeadset ? label : null)
})
