/*
 * Shows single guest avatars and overlapping stacks, drawn from one list in which only the first
 * guest has a picture.
 */
import { GuestAvatar, GuestAvatarStack } from '../../data/guest-avatar'
import type { GalleryEntry } from '../entries'
import { Row } from '../row'

/**
 * An inline image, so the gallery loads nothing over the network. Encoding is needed because a
 * bare # in the colours would start a URL fragment and cut the picture short.
 */
const portrait = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"><rect width="8" height="8" fill="#94dfba"/><circle cx="4" cy="3.2" r="1.4" fill="#1d5b41"/><circle cx="4" cy="8" r="2.8" fill="#1d5b41"/></svg>',
)}`

const guests = [
  { initials: 'ar', label: 'Ada Reyes', imageUrl: portrait },
  { initials: 'jm', label: 'Jonas Meyer' },
  { initials: 'lo', label: 'Lin Okafor' },
  { initials: 'pt', label: 'Priya Tan' },
  { initials: 'sb', label: 'Sam Brook' },
]

/**
 * The first two guests are enough to show a picture and then initials. Labels double as keys, so
 * they must differ.
 */
export const entry: GalleryEntry = {
  name: 'GuestAvatar',
  group: 'Data',
  examples: {
    'Picture, initials, muted': () => (
      <Row>
        {guests.slice(0, 2).map((guest) => (
          <GuestAvatar key={guest.label} {...guest} />
        ))}
        <GuestAvatar initials="lo" label="Lin Okafor" muted />
        <GuestAvatar initials="pt" label="Priya Tan" size="sm" />
      </Row>
    ),
    // The "5 guests" labels are written by hand and must follow the length of the list.
    Stacks: () => (
      <Row className="gap-6">
        <GuestAvatarStack guests={guests} aria-label="5 guests" />
        <GuestAvatarStack guests={guests} aria-label="5 guests in 3 places" reserveSlotForCount />
        <GuestAvatarStack guests={guests} aria-label="5 guests, larger" size="md" />
      </Row>
    ),
  },
}
