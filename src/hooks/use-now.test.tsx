import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { useNow } from './use-now'

beforeEach(() => vi.useFakeTimers({ now: 0, toFake: ['Date', 'setInterval', 'clearInterval'] }))
afterEach(() => vi.useRealTimers())

test('the time is read at every interval, and when the page is shown again', async () => {
  const { result, act } = await renderHook(() => useNow(30_000))
  await act(() => vi.advanceTimersByTime(59_000))
  expect(result.current.getTime()).toBe(30_000)

  await act(() => document.dispatchEvent(new Event('visibilitychange')))
  expect(result.current.getTime()).toBe(59_000)
})
