import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import '../foundations/theme.css'
import { Waveform } from './waveform'

afterEach(() => vi.restoreAllMocks())

/** The heights of the five bars at level 0 and at level 1. */
const QUIET = [4, 4, 4, 4, 4]
const LOUD = [9.5, 15.2, 22, 12.4, 8]

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

const heights = (meter: Element) =>
  [...meter.children].map((bar) => Math.round(bar.getBoundingClientRect().height * 10) / 10)

test('recording meters share one animation loop, and out of sight they run none', async () => {
  const levelRef = { current: 0 }
  const { container, unmount } = await render(
    <div style={{ height: 100, overflow: 'auto' }}>
      <Waveform isRecording levelRef={levelRef} />
      <Waveform isRecording levelRef={levelRef} />
      <div style={{ height: 1_000 }} />
    </div>,
  )
  const scroller = container.firstElementChild!
  const meters = [...container.querySelectorAll('[aria-hidden]')]
  await pause(100)
  expect(meters.map(heights)).toEqual([QUIET, QUIET])

  const frames = new Map<FrameRequestCallback, number>()
  const requestFrame = window.requestAnimationFrame.bind(window)
  vi.spyOn(window, 'requestAnimationFrame').mockImplementation((callback) => {
    frames.set(callback, (frames.get(callback) ?? 0) + 1)
    return requestFrame(callback)
  })
  levelRef.current = 1
  await vi.waitFor(() => expect(meters.map(heights)).toEqual([LOUD, LOUD]))
  expect(frames.size).toBe(1)

  scroller.scrollTop = 500
  await pause(100)
  frames.clear()
  levelRef.current = 0
  await pause(150)
  expect(frames.size).toBe(0)
  expect(heights(meters[0]!)).toEqual(LOUD)

  scroller.scrollTop = 0
  await vi.waitFor(() => expect(meters.map(heights)).toEqual([QUIET, QUIET]))

  await unmount()
  frames.clear()
  await pause(100)
  expect(frames.size).toBe(0)
})
