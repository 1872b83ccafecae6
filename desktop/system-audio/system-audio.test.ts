import { expect, test } from 'vitest'
import type { CaptureListener } from './capture-program'
import { createSystemAudioCapture } from './system-audio'

const SILENCE = Uint8Array.of(0x63, 0x00, 0x9d, 0xff, 0x7f) // 99, -99 and half a sample
const SOUND = Uint8Array.of(0x00, 0x00, 0x9c, 0xff) // -100

/** A Mac whose capture program does what a test says. */
function createMac(start = () => Promise.resolve()) {
  const programs: CaptureListener[] = []
  const ended: number[] = []
  const told: unknown[] = []
  const { startSystemAudioCapture, stopSystemAudioCapture } = createSystemAudioCapture({
    platform: 'darwin',
    runCaptureProgram(listener) {
      const program = programs.push(listener)
      return { started: start(), stop: () => Promise.resolve(void ended.push(program)) }
    },
  })
  const page = {
    isDestroyed: () => false,
    send: (_channel: string, ...value: unknown[]) => void told.push(...value),
  }
  return {
    ended,
    told,
    start: () => startSystemAudioCapture(page),
    stop: stopSystemAudioCapture,
    hear: (program: number, chunk: Uint8Array, times = 1) => {
      for (let time = 0; time < times; time += 1) programs[program - 1]?.onChunk(chunk)
    },
    fail: (program: number, message: string) => programs[program - 1]?.onError(message),
    programs,
  }
}

const settle = () => new Promise<void>((resolve) => void setImmediate(resolve))

test('three silent seconds after the start begin the capture once more; later silence is only a quiet call', async () => {
  const { start, hear, told, ended, programs } = createMac()
  await start()
  hear(1, SILENCE, 30)
  await settle()
  expect([told.length, ended, programs.length]).toEqual([29, [1], 2])
  hear(2, SILENCE, 60)
  await settle()
  expect([told.length, programs.length]).toEqual([89, 2])
})

test('a capture that has heard anything is never begun again', async () => {
  const { start, hear, told, programs } = createMac()
  await start()
  hear(1, SILENCE, 29)
  hear(1, SOUND)
  hear(1, SILENCE, 60)
  expect([told.length, told[29], programs.length]).toEqual([90, SOUND, 1])
})

test('a session that ends while its silent capture is begun again leaves none running', async () => {
  const { start, stop, hear, ended, programs } = createMac()
  await start()
  hear(1, SILENCE, 30)
  await stop()
  await settle()
  expect([ended, programs.length]).toEqual([[1], 1])
})

test('a second start ends the first capture, which is not heard any more', async () => {
  const { start, hear, fail, told, ended } = createMac()
  await start()
  await start()
  hear(1, SOUND)
  fail(1, 'ended')
  fail(2, 'the output device is gone')
  expect([told, ended]).toEqual([['the output device is gone'], [1]])
})

test('a program that does not run fails the start, and a later one begins anew', async () => {
  const failures = [new Error('no such file')]
  const { start, hear, told } = createMac(() => {
    const failure = failures.pop()
    return failure ? Promise.reject(failure) : Promise.resolve()
  })
  await expect(start()).rejects.toThrow('no such file')
  await start()
  hear(2, SOUND)
  expect(told).toEqual([SOUND])
})

test('other systems have no such program', async () => {
  const { startSystemAudioCapture } = createSystemAudioCapture({
    platform: 'win32',
    runCaptureProgram: () => expect.fail('nothing is run'),
  })
  const page = { isDestroyed: () => false, send: () => {} }
  await expect(startSystemAudioCapture(page)).rejects.toThrow(
    'System audio capture is only supported on macOS',
  )
})
