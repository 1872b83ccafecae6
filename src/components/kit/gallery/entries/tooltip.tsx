/*
 * Shows two uses of a tooltip: naming an icon button, and telling why a locked button cannot be
 * used.
 */
import { Button } from '../../actions/button'
import { IconButton } from '../../actions/icon-button'
import { Icons } from '../../foundations/icons'
import { Tooltip } from '../../overlays/tooltip'
import type { GalleryEntry } from '../entries'
import { Row } from '../row'

/**
 * The first tooltip repeats the button's aria-label for people who see only the icon. The second
 * starts open, so the reason is visible without hovering, and sits to the right of its button.
 */
export const entry: GalleryEntry = {
  name: 'Tooltip',
  group: 'Overlays',
  examples: {
    'Names a button, or says why it is locked': () => (
      <Row className="gap-8 pt-8">
        <Tooltip.Root>
          <Tooltip.Trigger asChild>
            <IconButton icon={<Icons.Copy />} aria-label="Copy note" />
          </Tooltip.Trigger>
          <Tooltip.Content>Copy note</Tooltip.Content>
        </Tooltip.Root>
        <Tooltip.Root defaultOpen>
          <Tooltip.Trigger asChild>
            <Button isLocked variant="secondary">
              Update
            </Button>
          </Tooltip.Trigger>
          <Tooltip.Content side="right">Available once your session ends</Tooltip.Content>
        </Tooltip.Root>
      </Row>
    ),
  },
}
