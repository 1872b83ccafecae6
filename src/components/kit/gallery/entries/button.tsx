/*
 * Supplies the gallery with pictures of the ways a button can look. A key of `examples` is the
 * heading text and its value is a function that returns the markup. Variants and sizes come from
 * mapping over lists, while icons, states and running text are written out by hand. No state or
 * click handler is attached, so pressing a button changes nothing in this entry.
 */
import { Button, type ButtonVariant } from '../../actions/button'
import { Icons } from '../../foundations/icons'
import type { GalleryEntry } from '../entries'
import { Row } from '../row'

/**
 * A value outside ButtonVariant fails type checking here, but a newly added variant isn't reported
 * and has to be put in by hand. The string serves as key, prop and visible text, so it may appear
 * only once.
 */
const VARIANTS: ButtonVariant[] = [
  'primary',
  'secondary',
  'tertiary',
  'danger',
  'dangerTertiary',
  'chip',
  'option',
  'card',
]

export const entry: GalleryEntry = {
  name: 'Button',
  group: 'Actions',
  examples: {
    Variants: () => (
      <Row>
        {VARIANTS.map((variant) => (
          <Button key={variant} variant={variant}>
            {variant}
          </Button>
        ))}
      </Row>
    ),
    // `as const` keeps the sizes as literal types; without it they would widen to string.
    Sizes: () => (
      <Row>
        {(['xs', 'sm', 'md', 'lg', 'xl'] as const).map((size) => (
          <Button key={size} size={size} variant="secondary">
            Size {size}
          </Button>
        ))}
      </Row>
    ),
    'With icons': () => (
      <Row>
        <Button PrefixIcon={<Icons.Mic />}>Start session</Button>
        <Button variant="secondary" SuffixIcon={<Icons.ArrowRight />}>
          Continue
        </Button>
        <Button variant="secondary" PrefixIcon={<Icons.Plus />} aria-label="Add" />
        <Button size="sm" PrefixIcon={<Icons.Plus />} aria-label="Add" />
      </Row>
    ),
    'Selected, loading, locked, disabled': () => (
      <Row>
        <Button variant="chip" aria-pressed>
          Selected
        </Button>
        <Button isLoading>Saving</Button>
        <Button variant="secondary" isLocked>
          Locked
        </Button>
        <Button isLocked>Locked</Button>
        <Button disabled>Disabled</Button>
        <Button variant="secondary" disabled>
          Disabled
        </Button>
      </Row>
    ),
    'Inside running text': () => (
      <p className="text-sm text-base-foreground-muted">
        The microphone is off.{' '}
        <Button variant="tertiary" size="inline">
          Turn it on
        </Button>{' '}
        to record this session.
      </p>
    ),
  },
}
