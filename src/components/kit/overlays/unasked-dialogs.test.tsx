import { useState } from 'react'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { Dialog } from './dialog'
import { UnaskedDialogs } from './unasked-dialogs'

function NotesWithNews() {
  const [isDue, setDue] = useState(false)
  return (
    <>
      <textarea aria-label="Notes" onInput={() => setDue(true)} />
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

test('a dialog that comes by itself takes no word of whoever is writing, and gives the field back', async () => {
  await render(<NotesWithNews />)
  const notes = page.getByRole('textbox', { name: 'Notes', includeHidden: true })
  const news = page.getByRole('dialog', { name: 'News' })
  await notes.click()
  await userEvent.keyboard('Sleeps badly')
  await expect.element(news).toHaveFocus()

  await userEvent.keyboard(', wakes at four')
  await expect.element(notes).toHaveValue('Sleeps badly, wakes at four')
  await expect.element(news).toHaveFocus()

  await userEvent.keyboard('{Escape}.')
  await expect.element(notes).toHaveValue('Sleeps badly, wakes at four.')
})
