/** Attributes that a person reads, or that repeat such a text: they name patients as often as the screen does. */
export const TEXT_ATTRIBUTES = [
  'title',
  'alt',
  'label',
  'placeholder',
  'value',
  'data-value',
  'aria-label',
  'aria-description',
  'aria-placeholder',
  'aria-valuetext',
]

export const ADDRESS_ATTRIBUTES = ['href', 'src', 'srcset', 'action']

/** Recorders keep whole style sheets, and make every address in them a full one. */
export const STYLE_ATTRIBUTES = ['style', '_cssText']

/** What an element looks like, in words and measures of our own code. */
const LOOKS = new Set(
  (
    'class type role rel media width height size rows cols colspan rowspan ' +
    'viewBox d x y x1 x2 y1 y2 cx cy r rx ry points transform offset opacity fill fill-rule clip-rule stroke ' +
    'stroke-width stroke-linecap stroke-linejoin stroke-dasharray stroke-dashoffset stop-color stop-opacity ' +
    'rr_width rr_height rr_scrollTop rr_scrollLeft data-slot data-ai-slot data-state data-side data-align ' +
    'data-orientation data-appearance data-density data-size data-variant data-tone data-color data-status ' +
    'data-mode data-edge data-dock data-active data-type data-x-position data-y-position data-sonner-theme ' +
    'aria-current dir preserveAspectRatio vector-effect rr_left rr_top rr_position xmlns'
  ).split(' '),
)

/** What may leave of an attribute as it is. No other does, also none that a later screen brings. */
export const isLook = (name: string, value: string) => LOOKS.has(name) || /^(?:|true|false)$/.test(value)
