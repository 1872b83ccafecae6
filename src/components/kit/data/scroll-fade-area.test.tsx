/*
 * Renders a scroll area in a box 100 pixels wide and reads from its attributes which sides have
 * more content.
 */
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import '../foundations/theme.css'
import { ScrollFadeArea } from './scroll-fade-area'

test('an area knows on which sides there is more, also when its content grows', async () => {
  // The key changes with the width, so React replaces the inner box. The area itself stays 100
  // wide, and only the change among its children can trigger a new measurement.
  const tableOf = (width: number) => (
    <div style={{ width: 100 }}>
      <ScrollFadeArea orientation="horizontal" data-testid="area">
        <div key={width} style={{ width, height: 10 }} />
      </ScrollFadeArea>
    </div>
  )
  const screen = await render(tableOf(100))
  const area = screen.getByTestId('area').element()
  const more = () => ['before', 'after'].filter((side) => area.hasAttribute(`data-more-${side}`))
  expect(more()).toEqual([])
  await screen.rerender(tableOf(300))
  await expect.poll(more).toEqual(['after'])
  // 50 + 100 visible is short of 300, so both sides have more.
  area.scrollLeft = 50
  await expect.poll(more).toEqual(['before', 'after'])
  // 200 + 100 reaches the full 300, so nothing is left after it.
  area.scrollLeft = 200
  await expect.poll(more).toEqual(['before'])
})
