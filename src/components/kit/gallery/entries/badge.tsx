/*
 * Lays out the badge family for the gallery: appearances against colours, then sizes, then the
 * status badges. The lists of names drive the rows, so a new colour or status is shown once it is
 * added to its list.
 */
import { Badge } from '../../status/badge'
import { Icons } from '../../foundations/icons'
import { LockedBadge } from '../../status/locked-badge'
import { StatusBadge } from '../../status/status-badge'
import type { GalleryEntry } from '../entries'
import { Row } from '../row'

/**
 * `disabled` is left out because it is drawn apart, inside an element marked `aria-disabled`. `as
 * const` keeps the names as literal types, which props that accept a fixed set of names need.
 */
const COLORS = ['default', 'brand', 'success', 'warning', 'danger'] as const
const STATUSES = ['completed', 'soap', 'in_progress', 'pending', 'paused', 'draft', 'danger'] as const

export const entry: GalleryEntry = {
  name: 'Badge',
  group: 'Status',
  examples: {
    'Appearance and colour': () => (
      <div className="grid gap-3">
        {(['soft', 'fill', 'outline'] as const).map((appearance) => (
          <Row key={appearance}>
            {COLORS.map((color) => (
              <Badge key={color} appearance={appearance} color={color}>
                {color}
              </Badge>
            ))}
            <span aria-disabled role="link">
              <Badge appearance={appearance} color="disabled">
                disabled
              </Badge>
            </span>
          </Row>
        ))}
      </div>
    ),
    'Sizes, with and without an icon': () => (
      <Row>
        {(['xs', 'sm', 'base', 'lg'] as const).map((size) => (
          <Badge key={size} size={size}>
            Signed
          </Badge>
        ))}
        {(['xs', 'sm', 'base', 'lg'] as const).map((size) => (
          <Badge key={size} size={size} color="success" icon={<Icons.Check />} fitIcon>
            Signed
          </Badge>
        ))}
        <LockedBadge>Pro</LockedBadge>
      </Row>
    ),
    // The label is made from the status name: `in_progress` reads "in progress". `replace` with a
    // string changes the first underscore only, which is enough for these names.
    StatusBadge: () => (
      <Row>
        {STATUSES.map((status) => (
          <StatusBadge key={status} variant={status} label={status.replace('_', ' ')} />
        ))}
      </Row>
    ),
  },
}
