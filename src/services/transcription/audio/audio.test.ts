import { expect, test, vi } from 'vitest'
import { standIn } from '@/config/testing/stand-in'
import { createAdaptiveLevelMeter } from './level-meter'
import { fallbackBlockFrames } from './mic-chain'
import { micCandidates, openMicrophone } from './open-microphone'
import { pcmDurationMs, resampledLength, writePcm16 } from './pcm'
import { createDigitalSilenceDetector, createQuietSecondsCounter } from './silence-detectors'

const RATES = [
  [48_000, 43, 19, 817, 51.062_5],
  [44_100, 46, 18, 828, 51.75],
  [16_000, 128, 7, 896, 56],
]

test.each(RATES)(
  'at %i Hz a block of 128 samples becomes %i',
  (rate, length, blocks, samples, durationMs) => {
    expect(resampledLength(128, rate)).toBe(length)
    expect([length * blocks, pcmDurationMs(samples)]).toEqual([samples, durationMs])
  },
)

test('without an audio thread no chunk is shorter than the speech service takes', () => {
  expect([44_100, 48_000, 96_000, 192_000].map(fallbackBlockFrames)).toEqual([4_096, 4_096, 8_192, 16_384])
})

test('samples are interpolated within their block, and cut to 16 bits', () => {
  const samples = new Int16Array(5)
  const end = writePcm16(Float32Array.of(-1, 0.5, 1, 2), 16_000, samples, 1)
  expect([end, ...samples]).toEqual([5, 0, -32_768, 16_383, 32_767, 32_767])

  const slower = new Int16Array(3)
  writePcm16(Float32Array.of(0, 0.25, 0.5, 0.75), 24_000, slower, 0)
  expect([...slower]).toEqual([0, 12_287, 24_575])
})

test('microphones are tried from the default device on', () => {
  const inputs = [{ deviceId: 'headset' }, { deviceId: 'default' }, { deviceId: '' }]
  const tried = micCandidates(inputs).map(({ source, constraints }) => [source, constraints.deviceId])
  expect(tried).toEqual([
    ['os-default', { exact: 'default' }],
    ['browser-choice', undefined],
    ['browser-choice', { exact: 'headset' }],
  ])
})

test.each([
  ['refused', 'NotAllowedError', 1],
  ['busy', 'NotReadableError', 2],
])('a microphone that is %s', async (_, name, attempts) => {
  const failure = new DOMException('', name)
  const getUserMedia = vi.fn(() => Promise.reject(failure))
  const listed = standIn<MediaDeviceInfo>({ kind: 'audioinput', deviceId: 'default' })
  const enumerateDevices = () => Promise.resolve([listed])
  await expect(openMicrophone({ enumerateDevices, getUserMedia })).rejects.toBe(failure)
  expect(getUserMedia).toHaveBeenCalledTimes(attempts)
})

test('a microphone opens although the browser names none now', async () => {
  const stream = standIn<MediaStream>({ getAudioTracks: () => [{ readyState: 'live' }] })
  const devices = {
    enumerateDevices: () => new Promise<never>(() => {}),
    getUserMedia: () => Promise.resolve(stream),
  }
  expect(await openMicrophone(devices)).toEqual({ source: 'browser-choice', stream })
})

test('the level display adapts to the room', () => {
  const meter = createAdaptiveLevelMeter()
  const levels = [0.5, 0.5, 0.5, 0.5, 0.5, 0.01, 0.01, 0.04, 0.5, 0.000_01]
  expect(levels.map((level) => Number(meter.observe(level).toFixed(2)))).toEqual([
    0, 0, 0, 0, 0, 0, 0, 0.14, 1, 0,
  ])
})

test('digital silence raises once, until sound comes back', () => {
  const { observe } = createDigitalSilenceDetector(1_000)
  const raised = [0, 0, 0, 0, 1, 0, 0].map((peak) => observe(peak, 500))
  expect(raised).toEqual([false, true, false, false, false, false, true])
})

test('quiet audio is counted in whole seconds, across louder chunks', () => {
  const count = createQuietSecondsCounter()
  expect([count(0, 700), count(500, 700), count(0, 700), count(0, 1_700)]).toEqual([0, 0, 1, 2])
})
