import { useState } from 'react'
import { beforeAll, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { clickMovedButtons } from './moved-buttons'

beforeAll(clickMovedButtons)

type Meanwhile =
  | 'stays'
  | 'moves'
  | 'moves and has another icon'
  | 'is covered'
  | 'is disabled'
  | 'is hidden'
  | 'is scrolled away'
  | 'moves and is left for a moment'

function Form({ meanwhile }: { meanwhile: Meanwhile }) {
  const [isPressed, setPressed] = useState(false)
  const [clicked, setClicked] = useState<string[]>([])
  const click = (name: string) => setClicked((before) => [...before, name])
  const has = (change: Meanwhile) => isPressed && meanwhile === change
  return (
    <>
      <div style={{ position: 'relative', margin: 8 }}>
        {isPressed && !['stays', 'is covered'].includes(meanwhile) && (
          <div style={{ height: 90 }}>Required</div>
        )}
        <button
          type="button"
          disabled={has('is disabled')}
          hidden={has('is hidden')}
          onMouseDown={({ currentTarget }) => {
            setPressed(true)
            if (meanwhile === 'is scrolled away')
              currentTarget.dispatchEvent(new WheelEvent('wheel', { bubbles: true }))
            if (meanwhile === 'moves and is left for a moment')
              currentTarget.dispatchEvent(new PointerEvent('pointermove', { clientX: 999, bubbles: true }))
          }}
          onClick={() => click('Add')}
        >
          <i key={String(has('moves and has another icon'))}>Add</i>
        </button>
        {has('is covered') && <div style={{ position: 'absolute', inset: 0 }} />}
      </div>
      <button type="button" onClick={() => click('Next')}>
        Next
      </button>
      <output>{clicked.join()}</output>
    </>
  )
}

test.each<[Meanwhile, string]>([
  ['stays', 'Add,Next'],
  ['moves', 'Add,Next'],
  ['moves and has another icon', 'Add,Next'],
  ['is covered', 'Next'],
  ['is disabled', 'Next'],
  ['is hidden', 'Next'],
  ['is scrolled away', 'Next'],
  ['moves and is left for a moment', 'Next'],
])('a button that %s while it is pressed', async (meanwhile, clicked) => {
  await render(<Form meanwhile={meanwhile} />)
  await userEvent.click(page.getByRole('button', { name: 'Add' }), { delay: 80 })
  await page.getByRole('button', { name: 'Next' }).click()
  await expect.element(page.getByRole('status')).toHaveTextContent(new RegExp(`^${clicked}$`))
})
