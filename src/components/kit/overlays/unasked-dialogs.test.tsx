import { useState } from 'react'
import { expect, onTestFinished, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { Dialog } from './dialog'
import { UnaskedDialogs } from './unasked-dialogs'

function FormWithNews({ isDue = false, onSend }: { isDue?: boolean; onSend?: () => void }) {
  const [isRead, setRead] = useState(false)
  return (
    <>
      <form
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
        <Dialog.Root open={isDue && !isRead} onOpenChange={() => setRead(true)}>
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

async function write(text: string, name: string) {
  await field(name).click()
  await userEvent.keyboard(text)
}

test('a dialog that comes by itself takes no word of whoever is writing, and gives the field back', async () => {
  const { rerender } = await render(<FormWithNews />)
  await write('Sleeps badly', 'Notes')
  await rerender(<FormWithNews isDue />)
  await expect.element(news).toHaveFocus()

  await userEvent.keyboard('{Enter}Wakes at four')
  await expect.element(field('Notes')).toHaveValue('Sleeps badly\nWakes at four')
  await expect.element(news).toHaveFocus()

  await userEvent.keyboard('{Escape}')
  await expect.element(field('Notes')).toHaveFocus()
})

test('nor does it take the press of a button that follows the words', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const onSend = vi.fn()
  const { rerender } = await render(<FormWithNews />)
  await write('Mara', 'Name')
  await rerender(<FormWithNews isDue onSend={onSend} />)
  await page.getByRole('button', { name: 'Send' }).click()
  expect(onSend).toHaveBeenCalledOnce()

  vi.runAllTimers()
  await expect.element(news).toBeVisible()
})

test('a key that answers it sends nothing that is half written', async () => {
  const onSend = vi.fn()
  const { rerender } = await render(<FormWithNews onSend={onSend} />)
  await write('Mar', 'Name')
  await rerender(<FormWithNews isDue onSend={onSend} />)
  await expect.element(news).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  expect(onSend).not.toHaveBeenCalled()
})

test('nor does it write into a field that was left', async () => {
  const { rerender } = await render(<FormWithNews />)
  await write('Mara', 'Name')
  await page.getByText('Nothing to write').click()
  await rerender(<FormWithNews isDue />)
  await expect.element(news).toHaveFocus()
  await userEvent.keyboard(' ')
  await expect.element(field('Name')).toHaveValue('Mara')
})
