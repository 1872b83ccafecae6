/*
 * Shows dialogs in the centre and from below, each with a confirmation dialog that opens on top,
 * and the same confirmation on its own. Open state is left to the dialog components. The entry
 * itself tracks only whether the pretend deletion is still running.
 */
import { useState } from 'react'
import { Button } from '../../actions/button'
import { ConfirmDialog } from '../../overlays/confirm-dialog'
import { Dialog } from '../../overlays/dialog'
import type { GalleryEntry } from '../entries'
import { Row } from '../row'

export const entry: GalleryEntry = {
  name: 'Dialog',
  group: 'Overlays',
  examples: {
    'Centred, from below, dialog over dialog': () => (
      <Row>
        <ExampleDialog placement="center" />
        <ExampleDialog placement="bottom" />
      </Row>
    ),
    ConfirmDialog: ExampleConfirmDialog,
  },
}

/**
 * The confirmation sits inside this dialog's content, which is what makes the dialog over dialog.
 * Each copy has its own pending state, so confirming in one doesn't affect the others.
 */
function ExampleDialog({ placement }: { placement: 'center' | 'bottom' }) {
  return (
    <Dialog.Root>
      <Dialog.Trigger asChild>
        <Button variant="secondary">{placement === 'center' ? 'Centred' : 'From below'}</Button>
      </Dialog.Trigger>
      <Dialog.Content placement={placement}>
        <Dialog.Header>
          <Dialog.Title>Share this note</Dialog.Title>
          <Dialog.Description>
            The patient gets a link that works for seven days. You can take it back at any time.
          </Dialog.Description>
        </Dialog.Header>
        <Dialog.Footer>
          <ExampleConfirmDialog />
          <Dialog.Close asChild>
            <Button>Share</Button>
          </Dialog.Close>
        </Dialog.Footer>
      </Dialog.Content>
    </Dialog.Root>
  )
}

function ExampleConfirmDialog() {
  const [isPending, setPending] = useState(false)
  return (
    <ConfirmDialog
      title="Delete this session?"
      body="The recording, the transcript and the note go to the trash for 30 days."
      keepLabel="Keep session"
      confirmLabel="Delete"
      isDanger
      isPending={isPending}
      trigger={<Button variant="dangerTertiary">Delete session</Button>}
      onConfirm={(close) => {
        // Pending is set before the timer starts, so the dialog can show the wait for the whole
        // second.
        setPending(true)
        // Stands in for a request: after 1,000 ms pending is cleared and the dialog is closed
        // through the `close` callback it handed over. Nothing is deleted.
        setTimeout(() => {
          setPending(false)
          close()
        }, 1_000)
      }}
    />
  )
}
