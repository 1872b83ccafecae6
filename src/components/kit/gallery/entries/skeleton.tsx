/*
 * Shows placeholders for content that is still loading, and spinners beside a line of text.
 */
import { Skeleton } from '../../status/skeleton'
import { Spinner } from '../../status/spinner'
import type { GalleryEntry } from '../entries'
import { Row } from '../row'

/**
 * The shapes imitate an avatar with two lines of text. The first bar is two thirds wide; the
 * second sets no width and fills its grid column.
 */
export const entry: GalleryEntry = {
  name: 'Skeleton and Spinner',
  group: 'Status',
  examples: {
    'Where content will be': () => (
      <div className="flex max-w-sm items-center gap-3">
        <Skeleton className="size-10 rounded-full" />
        <div className="grid flex-1 gap-2">
          <Skeleton className="h-3.5 w-2/3" />
          <Skeleton className="h-3.5" />
        </div>
      </div>
    ),
    Working: () => (
      <Row className="text-sm text-base-foreground-muted">
        <Spinner size="xs" />
        <Spinner />
        Writing the note
      </Row>
    ),
  },
}
