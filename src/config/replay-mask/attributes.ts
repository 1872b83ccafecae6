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
