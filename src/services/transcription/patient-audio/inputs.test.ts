import { expect, test } from 'vitest'
import { standIn } from '@/config/testing/stand-in'
import type { DesktopBridge } from '@desktop/bridge'
import { createMacSystemAudioSource } from './inputs'

test('a call that ends late does not silence the next one', async () => {
  let [isCapturing, listeners] = [false, 0]
  const shell = standIn<DesktopBridge>({
    onSystemAudioData: () => {
      listeners += 1
      return () => void (listeners -= 1)
    },
    onSystemAudioError: () => () => {},
    startSystemAudio: () => Promise.resolve(void (isCapturing = true)),
    stopSystemAudio: () => Promise.resolve(void (isCapturing = false)),
  })
  const [first, next] = [createMacSystemAudioSource(shell), createMacSystemAudioSource(shell)]
  await first.start(() => {})
  await next.start(() => {})
  await first.stop()
  expect([isCapturing, listeners]).toEqual([true, 1])
  await next.stop()
  expect([isCapturing, listeners]).toEqual([false, 0])
})
