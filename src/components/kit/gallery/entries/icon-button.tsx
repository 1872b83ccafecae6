/*
 * Shows the icon button in its variants, sizes and states, and with a label revealed on hover. An
 * icon has no text of its own, so every button gets a name, through `aria-label` or, in the last
 * example, `revealLabel`.
 */
import { IconButton } from '../../actions/icon-button'
import { Icons } from '../../foundations/icons'
import type { GalleryEntry } from '../entries'
import { Row } from '../row'

export const entry: GalleryEntry = {
  name: 'IconButton',
  group: 'Actions',
  examples: {
    // The inverse variant is kept out of the list because it needs the brand-coloured background
    // wrapped around it to be seen properly. The variant is part of each label, so the buttons can
    // be told apart by name.
    Variants: () => (
      <Row>
        {(['primary', 'secondary', 'outline', 'tertiary'] as const).map((variant) => (
          <IconButton
            key={variant}
            variant={variant}
            icon={<Icons.Pencil />}
            aria-label={`Edit (${variant})`}
          />
        ))}
        <span className="rounded-lg bg-brand-background p-1">
          <IconButton variant="inverse" icon={<Icons.Pencil />} aria-label="Edit (inverse)" />
        </span>
      </Row>
    ),
    // `as const` keeps the literal types that the `size` prop is checked against.
    Sizes: () => (
      <Row>
        {(['xs', 'sm', 'md'] as const).map((size) => (
          <IconButton
            key={size}
            variant="outline"
            size={size}
            icon={<Icons.X />}
            aria-label={`Close (${size})`}
          />
        ))}
      </Row>
    ),
    'Pressed, locked, disabled': () => (
      <Row>
        <IconButton icon={<Icons.Pin />} aria-label="Unpin" aria-pressed />
        <IconButton variant="primary" icon={<Icons.Mic />} aria-label="Record" isLocked />
        <IconButton variant="secondary" icon={<Icons.Mic />} aria-label="Record" isLocked />
        <IconButton variant="outline" icon={<Icons.Mic />} aria-label="Record" disabled />
      </Row>
    ),
    'Label on hover': () => (
      <Row>
        <IconButton variant="outline" icon={<Icons.Copy />} revealLabel="Copy note" />
        <IconButton variant="secondary" icon={<Icons.Download />} revealLabel="Download" />
      </Row>
    ),
  },
}
