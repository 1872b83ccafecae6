import { expect, test, vi } from 'vitest'
import { standIn } from '@/config/testing/stand-in'
import { openDisplayLoopback } from './inputs'
import { createPatientAudioMixer } from './mixer'

const samplesOf = (chunk: ArrayBuffer) => [...new Int16Array(chunk)]
const bytesOf = (samples: Int16Array) => new Uint8Array(samples.buffer)

test('the remote party is added for as long as it is there, and never overflows', () => {
  const mixer = createPatientAudioMixer()
  mixer.pushBytes(bytesOf(Int16Array.of(10_000, -4)))
  expect(samplesOf(mixer.mix(Int16Array.of(30_000, 1, 1, 1).buffer))).toEqual([32_767, -3, 1, 1])
  expect(mixer.lastPatientLevel()).toBeCloseTo(5_000)
  expect(samplesOf(mixer.mix(Int16Array.of(7).buffer))).toEqual([7])
  expect(mixer.lastPatientLevel()).toBe(0)
})

test('samples may be cut anywhere between two pieces', () => {
  const mixer = createPatientAudioMixer()
  for (const piece of [[0xff, 0x7f, 0x00], [0x80], [], [0x01, 0x00]]) mixer.pushBytes(Uint8Array.from(piece))
  expect(samplesOf(mixer.mix(new ArrayBuffer(6)))).toEqual([32_767, -32_768, 1])
})

test('a page that is busy for ten seconds loses nothing of the call, and has soon caught up', () => {
  const mixer = createPatientAudioMixer()
  const second = bytesOf(new Int16Array(16_000).fill(1_000))
  for (let late = 0; late < 10; late += 1) mixer.pushBytes(second)
  // The microphone's sound has waited, too.
  const heard = Array.from({ length: 10 }, () => samplesOf(mixer.mix(new ArrayBuffer(32_000)))).flat()
  expect(heard.filter((sample) => sample === 1_000).length).toBeGreaterThan(160_000 * 0.93)

  // Another microphone had to be found, and only the call's has.
  for (let late = 0; late < 10; late += 1) mixer.pushBytes(second)
  for (let later = 0; later < 160; later += 1) {
    mixer.pushBytes(second)
    mixer.mix(new ArrayBuffer(32_000))
  }
  expect(samplesOf(mixer.mix(new ArrayBuffer(64_000))).indexOf(0)).toBeLessThan(16_001)
})

// What the audio thread makes of a microphone with 48,000 and with 44,100 samples a second.
test.each([16_125, 15_848])(
  'a call that another clock captures keeps step with a microphone of %i samples a second',
  (microphoneRate) => {
    const mixer = createPatientAudioMixer()
    const voice = bytesOf(new Int16Array(1_600).fill(1_000))
    const click = Uint8Array.from(voice).fill(0x7f, 0, 2)
    const lags: number[] = []
    let heard = 0
    let silent = 0
    for (let tenths = 0; tenths < 6_000; tenths += 1) {
      mixer.pushBytes(tenths % 600 === 0 ? click : voice)
      for (; heard / microphoneRate < (tenths + 1) / 10; heard += 800) {
        const mixed = new Int16Array(mixer.mix(new ArrayBuffer(1_600)))
        const clickAt = mixed.indexOf(0x7f7f)
        if (clickAt >= 0) lags.push(((heard + clickAt) / microphoneRate) % 60)
        if (tenths > 600 && mixed.includes(0)) silent += 1
      }
    }
    expect({ clicks: lags.length, silent }).toEqual({ clicks: 10, silent: 0 })
    expect(Math.max(...lags)).toBeLessThan(0.3)
  },
)

test('what a busy page has let wait is caught up with, without losing more than a sample here and there', () => {
  const mixer = createPatientAudioMixer()
  const say = () => mixer.pushBytes(bytesOf(new Int16Array(800).fill(1_000)))
  for (let late = 0; late < 16; late += 1) say()
  const heard = Array.from({ length: 1_200 }, () => {
    say()
    return mixer.mix(new ArrayBuffer(1_600))
  })
  expect(heard.flatMap(samplesOf).every((sample) => sample === 1_000)).toBe(true)
  const waiting = samplesOf(mixer.mix(new ArrayBuffer(32_000))).indexOf(0)
  expect(waiting).toBeLessThan(2_500)
})

test('a display that is captured without sound fails and leaves no picture running', async () => {
  const picture = { stop: vi.fn() }
  const stream = standIn<MediaStream>({
    getVideoTracks: () => [picture],
    getAudioTracks: () => [],
    removeTrack: () => {},
  })
  const input = openDisplayLoopback(standIn<AudioContext>({}), {
    getDisplayMedia: () => Promise.resolve(stream),
  })
  await expect(input.start(() => {})).rejects.toThrow('Display capture returned no loopback audio track')
  expect(picture.stop).toHaveBeenCalledOnce()
})
