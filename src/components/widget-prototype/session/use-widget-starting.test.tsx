/*
 * Follows the starting flag through the ways it can end: the session runs, the wait runs out, or
 * the shell reports that no start is pending.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { fakeShell } from '@/config/testing/fake-shell'
import type { WidgetLiveSession } from './use-widget-live-session'
import { useWidgetStarting } from './use-widget-starting'

afterEach(() => {
  delete window.desktopBridge
  vi.useRealTimers()
})

test('a session counts as starting until it runs, or for as long as one can wait for it', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const shell = fakeShell()
  const idle: WidgetLiveSession = { status: 'idle' }
  // The first render passes no session, so idle stands in for it.
  const { result, rerender, act } = await renderHook((session?: WidgetLiveSession) =>
    useWidgetStarting(session ?? idle),
  )
  const isStarting = () => result.current.isStarting

  await act(() => result.current.markStarting())
  expect(isStarting()).toBe(true)
  await rerender({ status: 'recording', visitId: 7 })
  expect(isStarting()).toBe(false)
  // Returning to idle must not revive the old mark, which was cleared when the session went live.
  await rerender(idle)
  expect(isStarting()).toBe(false)

  await act(() => result.current.markStarting())
  // Exactly the time limit of the hook.
  await act(() => vi.advanceTimersByTimeAsync(10_000))
  expect(isStarting()).toBe(false)

  await act(() => result.current.markStarting())
  await act(() => shell.say('onSessionStartPendingChange', true))
  expect(isStarting()).toBe(true)
  // One false from the shell clears both its own flag and the widget's mark.
  await act(() => shell.say('onSessionStartPendingChange', false))
  expect(isStarting()).toBe(false)
})
