/*
 * Shows the kinds of toast, each raised by its own button. The Toaster has to be mounted for them
 * to appear; the calls reach it through sonner's shared state, not through props. The success
 * notice takes the kit's own helper, the others call sonner directly.
 */
import { toast } from 'sonner'
import { Button } from '../../actions/button'
import { notifyToast } from '../../overlays/notify-toast'
import { Toaster } from '../../overlays/toaster'
import type { GalleryEntry } from '../entries'
import { Row } from '../row'

/**
 * The click does nothing, as there is no session to restore. The cancel button spreads this object
 * first and then sets its own label, so "Show trash" replaces "Undo".
 */
const undo = { label: 'Undo', onClick: () => {} }

export const entry: GalleryEntry = {
  name: 'Toaster',
  group: 'Overlays',
  examples: {
    'Kinds of notices': () => (
      <Row className="[&>section]:absolute">
        <Toaster />
        <Button size="sm" variant="secondary" onClick={() => notifyToast('success', 'Note signed')}>
          Success
        </Button>
        <Button
          size="sm"
          variant="secondary"
          onClick={() =>
            toast.error('The note could not be saved', { description: 'We keep trying in the background.' })
          }
        >
          Error
        </Button>
        <Button size="sm" variant="secondary" onClick={() => toast.warning('The microphone changed')}>
          Warning
        </Button>
        <Button size="sm" variant="secondary" onClick={() => toast.info('The template was updated')}>
          Info
        </Button>
        <Button
          size="sm"
          variant="secondary"
          onClick={() =>
            toast('Session moved to the trash', { action: undo, cancel: { ...undo, label: 'Show trash' } })
          }
        >
          With actions
        </Button>
      </Row>
    ),
  },
}
