import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { Dialog } from './dialog'
import { UnaskedDialogs } from './unasked-dialogs'

function FormWithNews({ onSend }: { onSend?: () => void }) {
  const [isDue, setDue] = useState(false)
  return (
    <>
      <form
        onInput={() => setDue(true)}
        onSubmit={(event) => {
          event.preventDefault()
          onSend?.()
        }}
      >
        <textarea aria-label="Notes" />
        <input aria-label="Name" />
        <button type="submit">Send</button>
      </form>
      <p>Nothing to write</p>
      <UnaskedDialogs>
        <Dialog.Root open={isDue} onOpenChange={setDue}>
          <Dialog.Content initialFocus="content" aria-describedby={undefined}>
            <Dialog.Title>News</Dialog.Title>
          </Dialog.Content>
        </Dialog.Root>
      </UnaskedDialogs>
    </>
  )
}

const field = (name: string) => page.getByRole('textbox', { name, includeHidden: true })
const news = page.getByRole('dialog', { name: 'News' })

test('a dialog that comes by itself takes no word of whoever is writing, and gives the field back', async () => {
  await render(<FormWithNews />)
  const notes = field('Notes')
  await notes.click()
  await userEvent.keyboard('Sleeps badly')
  await expect.element(news).toHaveFocus()

  await userEvent.keyboard('{Enter}Wakes at four')
  await expect.element(notes).toHaveValue('Sleeps badly\nWakes at four')
  await expect.element(news).toHaveFocus()

  await userEvent.keyboard('{Escape}')
  await expect.element(notes).toHaveFocus()
  await userEvent.keyboard('.')
  await expect.element(notes).toHaveValue('Sleeps badly\nWakes at four.')
})

test('nor does it take the press of a button that follows the words', async () => {
  const onSend = vi.fn()
  await render(<FormWithNews onSend={onSend} />)
  await field('Name').click()
  await userEvent.keyboard('Mara')
  await page.getByRole('button', { name: 'Send' }).click()
  await expect.element(news).toHaveFocus()
  expect(onSend).toHaveBeenCalledOnce()
})

test('a key that answers it sends nothing, and writes into no field that was left', async () => {
  const onSend = vi.fn()
  await render(<FormWithNews onSend={onSend} />)
  await field('Name').click()
  await userEvent.keyboard('Mar')
  await expect.element(news).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  expect(onSend).not.toHaveBeenCalled()

  await userEvent.keyboard('{Escape}')
  await expect.element(field('Name')).toHaveFocus()
  await userEvent.keyboard('a')
  await page.getByText('Nothing to write').click()
  await expect.element(news).toHaveFocus()
  await userEvent.keyboard(' ')
  await expect.element(field('Name')).toHaveValue('Mara')
})
