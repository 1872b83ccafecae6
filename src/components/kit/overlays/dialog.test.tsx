import { toast } from 'sonner'
import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import '../foundations/theme.css'
import { ConfirmDialog } from './confirm-dialog'
import { Dialog } from './dialog'
import { DropdownMenu } from './dropdown-menu'
import { Toaster } from './toaster'

const button = (name: string) => page.getByRole('button', { name, exact: true })
const dialog = (name: string) => page.getByRole('dialog', { name })

function TwoDialogs({ isSecondPending = false }) {
  return (
    <>
      <Toaster />
      <Dialog.Root>
        <Dialog.Trigger>Share</Dialog.Trigger>
        <Dialog.Content initialFocus="content" aria-describedby={undefined}>
          <Dialog.Title>Share this note</Dialog.Title>
          <ConfirmDialog
            title="Delete the note?"
            body="It goes to the trash."
            keepLabel="Keep"
            confirmLabel="Delete"
            isPending={isSecondPending}
            trigger={<button type="button">Remove</button>}
            onConfirm={() => {}}
          />
        </Dialog.Content>
      </Dialog.Root>
    </>
  )
}

test('each dialog closes alone and gives the focus back to what opened it', async () => {
  await render(<TwoDialogs />)
  await button('Share').click()
  await expect.element(dialog('Share this note')).toHaveFocus()
  await button('Remove').click()
  await expect.element(dialog('Delete the note?')).toBeVisible()
  const shades = [...document.querySelectorAll('[data-slot=dialog-overlay]')].map(
    (overlay) => getComputedStyle(overlay).backgroundColor,
  )
  expect(shades).toEqual([expect.stringMatching(/0\.6\)$/), 'rgba(0, 0, 0, 0)'])

  await userEvent.keyboard('{Escape}')
  await expect.element(dialog('Delete the note?')).not.toBeInTheDocument()
  await expect.element(button('Remove')).toHaveFocus()

  await userEvent.keyboard('{Escape}')
  await expect.element(dialog('Share this note')).not.toBeInTheDocument()
  await expect.element(button('Share')).toHaveFocus()
})

function NotesWithMenus({ deletion }: { deletion: Promise<void> }) {
  const [notes, setNotes] = useState(['First', 'Second'])
  const [doomed, setDoomed] = useState<string>()
  const [isPending, setPending] = useState(false)
  return (
    <>
      {notes.map((note) => (
        <DropdownMenu.Root key={note}>
          <DropdownMenu.Trigger>{note}</DropdownMenu.Trigger>
          <DropdownMenu.Content>
            <DropdownMenu.Item onSelect={() => setDoomed(note)}>Delete</DropdownMenu.Item>
          </DropdownMenu.Content>
        </DropdownMenu.Root>
      ))}
      <ConfirmDialog
        open={doomed !== undefined}
        onOpenChange={() => setDoomed(undefined)}
        title="Delete the note?"
        body="It goes to the trash."
        keepLabel="Keep"
        confirmLabel="Delete"
        isPending={isPending}
        onConfirm={(close) => {
          setPending(true)
          void deletion.then(() => {
            setPending(false)
            setNotes(notes.filter((note) => note !== doomed))
            close()
          })
        }}
      />
    </>
  )
}

test('a dialog opened from a menu gives the focus back to its button, or to what had it before', async () => {
  let finishDeletion = () => {}
  const deletion = new Promise<void>((resolve) => (finishDeletion = resolve))
  await render(<NotesWithMenus deletion={deletion} />)
  const openDialog = async () => {
    await userEvent.keyboard('{Enter}')
    await expect.element(page.getByRole('menuitem', { name: 'Delete' })).toHaveFocus()
    await userEvent.keyboard('{Enter}')
    await expect.element(button('Keep')).toHaveFocus()
  }
  await userEvent.tab()
  await userEvent.tab()
  await openDialog()
  await userEvent.keyboard('{Escape}')
  await expect.element(dialog('Delete the note?')).not.toBeInTheDocument()
  await expect.element(button('Second')).toHaveFocus()

  await openDialog()
  await userEvent.tab()
  await expect.element(button('Delete')).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  await expect.element(dialog('Delete the note?')).toHaveFocus()
  finishDeletion()
  await expect.element(button('First')).toHaveFocus()
})

test('while the confirmed action runs, the dialog cannot be left', async () => {
  const { rerender } = await render(<TwoDialogs />)
  await button('Share').click()
  await button('Remove').click()
  await button('Delete').click()
  await rerender(<TwoDialogs isSecondPending />)

  await userEvent.keyboard('{Escape}')
  document
    .querySelectorAll('[data-slot=dialog-overlay]')[1]
    ?.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
  await expect.element(button('Close')).not.toBeInTheDocument()
  await expect.element(button('Keep')).toBeDisabled()
  await expect.element(button('Delete')).toBeDisabled()
  await expect.element(dialog('Delete the note?')).toBeVisible()
})

test('closing a notice leaves the dialog below it open', async () => {
  await render(<TwoDialogs />)
  await button('Share').click()
  toast.error('The note could not be shared', { duration: Infinity })
  await page.getByRole('button', { name: 'Close toast' }).click()
  await vi.waitFor(() => expect(document.querySelector('[data-sonner-toast]')).toBeNull())
  await expect.element(dialog('Share this note')).toBeVisible()
})

test('a second press while the dialog closes confirms nothing again', async () => {
  const onConfirm = vi.fn((close: () => void) => close())
  await render(
    <ConfirmDialog
      title="Delete the note?"
      body="It goes to the trash."
      keepLabel="Keep"
      confirmLabel="Delete"
      trigger={<button type="button">Remove</button>}
      onConfirm={onConfirm}
    />,
  )
  await button('Remove').click()
  await button('Delete').dblClick()
  await expect.element(dialog('Delete the note?')).not.toBeInTheDocument()
  expect(onConfirm).toHaveBeenCalledOnce()
})
