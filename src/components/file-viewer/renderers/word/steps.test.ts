import { expect, onTestFinished, test, vi } from 'vitest'
import { heedTime, inTurn, rest } from './steps'

test('each of the documents that are opened at once has its own time, and one that is made to take all of it ends', async () => {
  let now = 0
  const clock = vi.spyOn(performance, 'now').mockImplementation(() => now)
  onTestFinished(() => clock.mockRestore())
  const { signal } = new AbortController()
  const open = (stepMs: number) =>
    inTurn(signal, async () => {
      now += stepMs
      heedTime()
      await rest(signal)
      now += stepMs
      heedTime()
    })
  const endless = expect(open(60_000)).rejects.toThrow('too long')
  await Promise.all(Array.from({ length: 20 }, () => open(3_000)))
  await endless
})
