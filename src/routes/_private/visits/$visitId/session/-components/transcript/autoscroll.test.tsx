import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { autoscroll } from './autoscroll'

const LINE_PX = 20

const Transcript = ({ lines }: { lines: number }) => (
  <div ref={autoscroll} data-testid="log" style={{ height: 100, overflow: 'auto' }}>
    <div style={{ height: lines * LINE_PX }} />
  </div>
)

test.each([
  ['follows a reader who is at the end', 0, 0],
  ['follows a reader who is nearly there', 40, 0],
  ['leaves a reader who has scrolled up', 60, 60 + 10 * LINE_PX],
])('a growing transcript %s', async (_, scrolledUpPx, distanceAfterwards) => {
  const screen = await render(<Transcript lines={50} />)
  const log = screen.getByTestId('log').element()
  const distance = () => Math.round(log.scrollHeight - log.scrollTop - log.clientHeight)
  await expect.poll(distance).toBe(0)

  log.scrollBy({ top: -scrolledUpPx, behavior: 'instant' })
  await expect.poll(distance).toBe(scrolledUpPx)
  await new Promise(requestAnimationFrame)
  await screen.rerender(<Transcript lines={60} />)
  await expect.poll(distance).toBe(distanceAfterwards)
})
