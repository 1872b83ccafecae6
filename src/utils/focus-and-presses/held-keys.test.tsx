import { useState } from 'react'
import { beforeAll, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { pressOnceWhileHeld } from './held-keys'

beforeAll(pressOnceWhileHeld)

function Counted() {
  const [presses, setPresses] = useState(0)
  return (
    <>
      <button type="button" onClick={() => setPresses(presses + 1)}>
        Add
      </button>
      <output>{presses}</output>
      <textarea aria-label="Notes" onKeyDown={({ key }) => key === 'Escape' && setPresses(presses + 1)} />
    </>
  )
}

test('a held key presses a button once, and still begins line after line in a text', async () => {
  await render(<Counted />)
  page.getByRole('button').element().focus()
  await userEvent.keyboard('{Enter>4/}')
  await expect.element(page.getByRole('status')).toHaveTextContent(/^1$/)
  await userEvent.keyboard('{ >4/}')
  await expect.element(page.getByRole('status')).toHaveTextContent(/^2$/)
  page.getByRole('textbox').element().focus()
  await userEvent.keyboard('{Enter>4/}')
  await expect.element(page.getByRole('textbox')).toHaveValue('\n\n\n\n')
  await userEvent.keyboard('{Escape>4/}')
  await expect.element(page.getByRole('status')).toHaveTextContent(/^3$/)
})

test('the space bar, held on a link, scrolls on', async () => {
  await render(
    <div style={{ height: 10_000 }}>
      <a href="#chart">Chart</a>
    </div>,
  )
  page.getByRole('link').element().focus()
  await userEvent.keyboard('{ >4/}')
  await expect.poll(() => scrollY).toBeGreaterThan(innerHeight)
})
