import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import '@/components/kit/foundations/theme.css'
import { SuggestionCard } from './suggestion-card'

const press = vi.fn<(title: string) => void>()

const cards = (...titles: string[]) =>
  titles.map((title) => (
    <SuggestionCard
      key={title}
      title={title}
      actions={
        <button type="button" onClick={() => press(title)}>
          {title}
        </button>
      }
    />
  ))

test.each([
  ['has just come', [], ['Patient'], 'Patient'],
  ['has made room', ['Event'], ['Patient', 'Event'], 'Event'],
  ['has moved up', ['Patient', 'Event'], ['Event'], 'Event'],
])('what %s takes no press at first: it was meant for what stood there', async (_, before, after, title) => {
  const page = await render(<>{cards(...before)}</>)
  const button = page.getByRole('button', { name: title })
  const isInReach = () => {
    const { x, y } = button.element().getBoundingClientRect()
    return button.element().contains(document.elementFromPoint(x + 2, y + 2))
  }
  if (before.includes(title)) await expect.poll(isInReach).toBe(true)

  const noTimePasses = document.head.appendChild(document.createElement('style'))
  noTimePasses.textContent = '* { animation-play-state: paused !important }'
  await page.rerender(<>{cards(...after)}</>)
  expect(isInReach()).toBe(false)

  noTimePasses.remove()
  await button.click()
  expect(press).toHaveBeenLastCalledWith(title)
})
