/*
 * Shows an empty state for a list with nothing in it and one for a failed load. `action` is given
 * in both forms it accepts: a function that receives the button variant to use, so the component
 * can choose it, and a ready element with its variant fixed. `icon` takes the component itself,
 * not an element.
 */
import { Button } from '../../actions/button'
import { EmptyState } from '../../status/empty-state'
import { Icons } from '../../foundations/icons'
import type { GalleryEntry } from '../entries'

export const entry: GalleryEntry = {
  name: 'EmptyState',
  group: 'Status',
  examples: {
    'Nothing yet, and failed': () => (
      <div className="grid gap-4 md:grid-cols-2">
        <EmptyState
          icon={Icons.Users}
          title="No patients yet"
          description="Add the first one, or start a session and link it later."
          primaryActionOnMobile
          action={(variant) => (
            <Button variant={variant} size="sm" PrefixIcon={<Icons.Plus />}>
              New patient
            </Button>
          )}
        />
        <EmptyState
          tone="danger"
          icon={Icons.CloudOff}
          title="Your sessions could not be loaded"
          description="Check the connection and try again."
          action={
            <Button variant="secondary" size="sm">
              Try again
            </Button>
          }
        />
      </div>
    ),
  },
}
