/*
 * Shows a popover with session details that opens from a button and keeps its own open state.
 */
import { Button } from '../../actions/button'
import { Popover } from '../../overlays/popover'
import type { GalleryEntry } from '../entries'

/**
 * With asChild the trigger lends its behaviour to the Button instead of wrapping it in a second
 * button, which would be invalid HTML.
 */
export const entry: GalleryEntry = {
  name: 'Popover',
  group: 'Overlays',
  examples: {
    'Beside its trigger': () => (
      <Popover.Root>
        <Popover.Trigger asChild>
          <Button variant="secondary">Session details</Button>
        </Popover.Trigger>
        <Popover.Content align="start" aria-label="Session details">
          <p className="font-medium">Follow-up, Lin Okafor</p>
          <p className="mt-1 text-base-foreground-placeholder">Today, 9:30 AM, 30 min</p>
        </Popover.Content>
      </Popover.Root>
    ),
  },
}
