import { Card } from '../../card'
import { CardButton } from '../../card-button'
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
  },
}
