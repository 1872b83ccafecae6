/*
 * Checks in a real browser, through the running CSS animation itself, that the product mark
 * completes its turn after thinking ends.
 */
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import './theme.css'
import { BrandMark } from './brand-mark'

test('a mark that stops thinking finishes its turn before it rests', async () => {
  const { container, rerender } = await render(<BrandMark isThinking />)
  const mark = container.querySelector<SVGElement>('[data-slot=brand-mark]')
  const [turn] = container.querySelector('[data-slot=brand-mark-orbit]')?.getAnimations() ?? []
  expect(mark).toHaveAttribute('data-thinking', 'true')

  // Held in the middle of its turn, however long the next lines take.
  if (turn) turn.playbackRate = 0
  await rerender(<BrandMark />)
  expect(mark).toHaveAttribute('data-thinking', 'true')
  expect(turn?.playState).toBe('running')

  // Jumps to 20 ms before the end of the turn, so the iteration event that clears the spin comes
  // almost at once.
  if (turn) {
    turn.playbackRate = 1
    turn.currentTime = Number(turn.effect?.getTiming().duration) - 20
  }
  await expect.element(mark).toHaveAttribute('data-thinking', 'false')
  expect(turn?.playState).not.toBe('running')
})
