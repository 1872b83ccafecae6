/*
 * Renders two recording meters in a small scroll box and checks their painted bars and the number
 * of running intervals while they are visible, scrolled away and unmounted.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import '../foundations/theme.css'
import { Waveform } from './waveform'

afterEach(() => vi.restoreAllMocks())

/** The heights of the five bars at level 0 and at level 1. */
const QUIET = [4, 4, 4, 4, 4]
/**
 * The first bar is 4 + 0.55 * (14 - 4) = 9.5 px high and covers the centres of 10 pixels.
 */
const LOUD = [10, 16, 22, 12, 8]

/** As they are painted: the pixels that belong to a bar. */
const heights = (meter: Element) => {
  const { left, top, height } = meter.getBoundingClientRect()
  // Bars stand 4 px apart and are 2 px wide, so this probes the middle of each, at the centre of a
  // pixel row.
  const isPainted = (bar: number, y: number) =>
    document.elementFromPoint(left + 4 * bar + 1, top + y + 0.5)?.matches('path')
  const pixels = [...Array(height).keys()]
  return QUIET.map((_, bar) => pixels.filter((y) => isPainted(bar, y)).length)
}

/** Gives the number of clocks that run. */
function watchClocks() {
  // The spies still call the real functions; a clock counts until its id is passed to
  // clearInterval.
  const { mock: started } = vi.spyOn(window, 'setInterval')
  const { mock: stopped } = vi.spyOn(window, 'clearInterval')
  return () => started.results.filter(({ value }) => !stopped.calls.some(([clock]) => clock === value)).length
}

test('recording meters share one clock, and out of sight they run none', async () => {
  const countClocks = watchClocks()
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
  await vi.waitFor(() => expect(countClocks()).toBe(1))
  expect(meters.map(heights)).toEqual([QUIET, QUIET])
  levelRef.current = 1
  await vi.waitFor(() => expect(meters.map(heights)).toEqual([LOUD, LOUD]))

  scroller.scrollTop = 500
  await vi.waitFor(() => expect(countClocks()).toBe(0))
  // Changed while no clock runs, so the meters can show it only once they are back in sight.
  levelRef.current = 0
  scroller.scrollTop = 0
  await vi.waitFor(() => expect(meters.map(heights)).toEqual([QUIET, QUIET]))

  await unmount()
  expect(countClocks()).toBe(0)
})
