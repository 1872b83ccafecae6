import { useState } from 'react'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { keepDoubleClicksTogether } from './double-clicks'

function SendAndStop() {
  const [steps, setSteps] = useState<string[]>([])
  const next = steps.at(-1) === 'Send' ? 'Stop' : 'Send'
  return (
    <>
      <button type="button" key={next} onClick={() => setSteps([...steps, next])}>
        {next}
      </button>
      <output>{steps.join()}</output>
    </>
  )
}

test('the second press of a double click does not reach the button that took the first one’s place', async () => {
  keepDoubleClicksTogether()
  await render(<SendAndStop />)
  await userEvent.dblClick(page.getByRole('button', { name: 'Send' }))
  await expect.element(page.getByRole('status')).toHaveTextContent(/^Send$/)
  await page.getByRole('button', { name: 'Stop' }).click()
  await expect.element(page.getByRole('status')).toHaveTextContent('Send,Stop')
})
