/*
 * Shows two ways to make a card clickable. The first wraps the whole card in the button, which
 * suits a card with no controls of its own. The second keeps the button as a sibling of the card's
 * content, because HTML doesn't allow one button inside another and this card also holds an icon
 * button. The empty overlay button gets its name from `aria-label`.
 */
import { Card } from '../../status/card'
import { CardButton, overlayButtonVariants } from '../../actions/card-button'
import { IconButton } from '../../actions/icon-button'
import { Icons } from '../../foundations/icons'
import type { GalleryEntry } from '../entries'

export const entry: GalleryEntry = {
  name: 'CardButton',
  group: 'Actions',
  examples: {
    'A whole card': () => (
      <CardButton className="w-80 rounded-xl">
        <Card className="border border-base-border hover:bg-base-background-hover">
          <p className="font-semibold">Follow-up visit</p>
          <p className="text-sm text-base-foreground-muted">Progress note, 24 minutes</p>
        </Card>
      </CardButton>
    ),
    'A button over a card that holds more controls': () => (
      <Card className="relative flex w-80 items-center justify-between border border-base-border">
        <button type="button" aria-label="Open Maya Lindqvist" className={overlayButtonVariants()} />
        <p className="font-semibold">Maya Lindqvist</p>
        <IconButton icon={<Icons.MoreHorizontal />} size="sm" aria-label="More actions" />
      </Card>
    ),
  },
}
