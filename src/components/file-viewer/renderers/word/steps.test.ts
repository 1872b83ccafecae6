import { expect, onTestFinished, test, vi } from 'vitest'
import { heedTime, rest } from './steps'

test('each of the documents that are opened at once has its own time, and one that is made to take all of it ends', async () => {
  let now = 0
  const clock = vi.spyOn(performance, 'now').mockImplementation(() => now)
  onTestFinished(() => clock.mockRestore())
  const open = async (stepMs: number) => {
    await rest(new AbortController().signal)
    heedTime()
    now += stepMs
    heedTime()
  }
  await Promise.all(Array.from({ length: 20 }, () => open(1_000)))
  await expect(open(60_000)).rejects.toThrow('too long')
})
