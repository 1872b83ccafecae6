/*
 * Shows the theme itself instead of a component: colour pairs, text sizes and shadows. Each
 * example maps over a list of class names and puts them on a sample, so a new step or tone needs
 * only a new entry in its list.
 */
import type { GalleryEntry } from '../entries'
import { Row } from '../row'

/**
 * Each row pairs a name with a background and the text colour meant to be read on it. The classes
 * are written out in full because Tailwind finds them by scanning the source; a name put together
 * from pieces would get no CSS. as const keeps each row a fixed pair for the destructuring below.
 */
const TONES = [
  ['Page', 'bg-base-background text-base-foreground'],
  ['Muted', 'bg-base-background-muted text-base-foreground-muted'],
  ['Hover', 'bg-base-background-hover text-base-foreground-placeholder'],
  ['Inverted', 'bg-base-background-subtle text-base-foreground-subtle'],
  ['Brand', 'bg-brand-background text-brand-foreground'],
  ['Brand soft', 'bg-brand-background-subtle text-brand-foreground-subtle'],
  ['Brand soft hover', 'bg-brand-background-subtle-hover text-brand-foreground-subtle'],
  ['Danger', 'bg-danger-background text-danger-foreground'],
  ['Danger soft', 'bg-danger-background-subtle text-danger-foreground-subtle'],
  ['Success', 'bg-success-background text-success-foreground'],
  ['Success soft', 'bg-success-background-subtle text-success-foreground-subtle'],
  ['Warning', 'bg-warning-background text-warning-foreground'],
  ['Warning soft', 'bg-warning-background-subtle text-warning-foreground-subtle'],
] as const

/**
 * Ordered from largest to smallest. Each entry is both the React key and the class of its line.
 */
const TEXT_STEPS = ['text-3xl', 'text-2xl', 'text-xl', 'text-lg', 'text-base', 'text-sm', 'text-xs']

const DEPTHS = ['shadow-xs', 'shadow-sm', 'shadow-md', 'shadow-lg', 'shadow-xl']

export const entry: GalleryEntry = {
  name: 'Theme',
  group: 'Foundations',
  examples: {
    Colours: () => (
      <div className="grid grid-cols-2 gap-3 sm:grid-cols-3 lg:grid-cols-4">
        {TONES.map(([name, look]) => (
          <div
            key={name}
            className={`flex h-20 items-end rounded-lg border border-base-border p-3 text-sm font-medium ${look}`}
          >
            {name}
          </div>
        ))}
      </div>
    ),
    // The last line is outside the map because it shows another typeface, in italics.
    Text: () => (
      <div className="grid gap-2">
        {TEXT_STEPS.map((step) => (
          <p key={step} className={`${step} font-semibold`}>
            Every word of the visit
          </p>
        ))}
        <p className="font-source-serif text-3xl italic">Good morning, Dr. Okafor</p>
      </div>
    ),
    // The class name doubles as the caption of each tile, so what is read is what can be copied.
    Depth: () => (
      <Row className="gap-8 rounded-xl bg-base-background-muted p-8">
        {DEPTHS.map((depth) => (
          <div
            key={depth}
            className={`grid size-28 place-items-center rounded-xl bg-base-background text-xs ${depth}`}
          >
            {depth}
          </div>
        ))}
      </Row>
    ),
  },
}
