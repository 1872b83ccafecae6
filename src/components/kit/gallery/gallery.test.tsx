import axe from 'axe-core'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import '../foundations/theme.css'
import { entries } from './entries'
import { EntryExamples } from './entry-examples'

const root = document.documentElement

let complaints: unknown[][] = []

beforeEach(async () => {
  await page.viewport(1200, 900)
  complaints = []
  for (const level of ['error', 'warn'] as const) {
    vi.spyOn(console, level).mockImplementation((...words) => void complaints.push(words))
  }
})

afterEach(() => {
  vi.restoreAllMocks()
  root.classList.remove('dark')
})

test.each(entries)('$name has no accessibility violation and no complaint, closed or open', async (entry) => {
  await render(<EntryExamples entry={entry} />)
  for (const isDark of [false, true]) {
    root.classList.toggle('dark', isDark)
    expect(await violations(), isDark ? 'dark' : 'light').toEqual([])
  }
  for (const trigger of document.querySelectorAll('[aria-haspopup]:not(:disabled)')) {
    await userEvent.click(trigger)
    expect(await violations(), `opened by ${trigger.textContent}`).toEqual([])
    await userEvent.keyboard('{Escape}')
  }
  expect(complaints).toEqual([])
})

const WCAG_AA = ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa']

/** One line for each violation. */
async function violations() {
  await Promise.allSettled(
    document
      .getAnimations()
      .filter(isBrief)
      .map(({ finished }) => finished),
  )
  const result = await axe.run(document, {
    runOnly: WCAG_AA,
    // Experimental: it takes the day "9" in "March 9th" for another word.
    rules: { 'label-content-name-mismatch': { enabled: false } },
  })
  return result.violations.flatMap(({ id, nodes }) =>
    nodes.map(({ target, failureSummary }) => `${id} at ${target.join(' ')}: ${failureSummary}`),
  )
}

/** Entrances, not spinners or countdowns: a half faded text has no contrast. */
function isBrief(animation: Animation) {
  return Number(animation.effect?.getComputedTiming().endTime) < 1_000
}
