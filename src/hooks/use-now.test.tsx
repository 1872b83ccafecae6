import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { useNow, useToday } from './use-now'

beforeEach(() => vi.useFakeTimers({ now: 0, toFake: ['Date', 'setInterval', 'clearInterval'] }))
afterEach(() => vi.useRealTimers())

test('the time is read at every interval, and when the page is shown again', async () => {
  const { result, act } = await renderHook(() => useNow(30_000))
  await act(() => vi.advanceTimersByTime(59_000))
  expect(result.current.getTime()).toBe(30_000)

  await act(() => document.dispatchEvent(new Event('visibilitychange')))
  expect(result.current.getTime()).toBe(59_000)
})

test('a page that stays open over night learns that it is another day', async () => {
  vi.setSystemTime(new Date(2031, 11, 31, 23, 58))
  const { result, act } = await renderHook(() => useToday())
  await act(() => vi.advanceTimersByTime(60_000))
  expect(result.current).toEqual(new Date(2031, 11, 31))

  await act(() => vi.advanceTimersByTime(60_000))
  expect(result.current).toEqual(new Date(2032, 0, 1))
})
