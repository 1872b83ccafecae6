import { expect, onTestFinished, test } from 'vitest'
import { followBottom } from './follow-bottom'

/** A task after the next frame was drawn. */
const afterFrame = () => new Promise((resolve) => void requestAnimationFrame(() => setTimeout(resolve)))

async function followThread() {
  const container = document.createElement('div')
  const content = document.createElement('div')
  container.style.cssText = 'height: 300px; overflow-y: auto'
  container.append(content)
  document.body.append(container)
  const setHeight = (height: number) => (content.style.height = `${height}px`)
  setHeight(1_000)
  const follower = followBottom(container, content, () => {})
  follower.goToBottom(false)
  await afterFrame()
  onTestFinished(() => {
    follower.stop()
    container.remove()
  })
  return { container, setHeight }
}

test('a thread that becomes shorter and grows again is followed, until the reader scrolls up', async () => {
  const { container, setHeight } = await followThread()
  setHeight(900)
  await afterFrame()
  setHeight(1_200)
  await expect.poll(() => container.scrollTop).toBe(900)

  container.scrollTop = 500
  await afterFrame()
  await afterFrame()
  setHeight(2_000)
  await afterFrame()
  expect(container.scrollTop).toBe(500)
})

test('the first turn of the wheel ends the following, though the last step of it is still to be told', async () => {
  const { container, setHeight } = await followThread()
  container.dispatchEvent(new WheelEvent('wheel', { deltaY: -90 }))
  container.dispatchEvent(new Event('scroll'))
  setHeight(2_000)
  await afterFrame()
  await afterFrame()
  expect(container.scrollTop).toBe(700)
})
