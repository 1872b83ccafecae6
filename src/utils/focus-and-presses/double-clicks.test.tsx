import { type ComponentProps, useState } from 'react'
import { beforeAll, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { keepDoubleClicksTogether } from './double-clicks'

beforeAll(keepDoubleClicksTogether)

/** Menus open when they are pressed, all else waits for the click. */
function SendAndStop({ stopsOn }: { stopsOn: 'onClick' | 'onPointerDown' }) {
  const [steps, setSteps] = useState<string[]>([])
  const next = steps.at(-1) === 'Send' ? 'Stop' : 'Send'
  const on = next === 'Stop' ? stopsOn : 'onClick'
  return (
    <>
      <button type="button" key={next} {...{ [on]: () => setSteps([...steps, next]) }}>
        {next}
      </button>
      <output>{steps.join()}</output>
    </>
  )
}

test.each(['onClick', 'onPointerDown'] as const)(
  'the second press of a double click does not reach the button that took the first one’s place (%s)',
  async (stopsOn) => {
    await render(<SendAndStop stopsOn={stopsOn} />)
    await userEvent.dblClick(page.getByRole('button', { name: 'Send' }))
    await expect.element(page.getByRole('status')).toHaveTextContent(/^Send$/)
    // Elsewhere, so that it is no third press of the same hand.
    await page.getByRole('button', { name: 'Stop' }).click({ position: { x: 1, y: 1 } })
    await expect.element(page.getByRole('status')).toHaveTextContent(/^Send,Stop/)
  },
)

/** Says with `saysSo` what it does next. */
function Steps({ saysSo }: { saysSo: (step: number) => ComponentProps<'button'> }) {
  const [step, setStep] = useState(0)
  return (
    <>
      <button type="button" {...saysSo(step)} onClick={() => setStep(step + 1)} />
      <output>{step}</output>
    </>
  )
}

test.each<[string, ComponentProps<typeof Steps>['saysSo'], steps: number]>([
  ['"Pause", which becomes "Resume"', (step) => ({ children: step % 2 ? 'Resume' : 'Pause' }), 1],
  ['the same as an icon', (step) => ({ 'aria-label': step % 2 ? 'Resume' : 'Pause' }), 1],
  ['a switch', (step) => ({ role: 'switch', 'aria-checked': step % 2 === 1 }), 1],
  ['"Next week"', () => ({ children: 'Next week' }), 2],
])('a double click on %s', async (_, saysSo, steps) => {
  await render(<Steps saysSo={saysSo} />)
  await userEvent.dblClick(page.elementLocator(document.querySelector('button')!))
  await expect.element(page.getByRole('status')).toHaveTextContent(String(steps))
})
