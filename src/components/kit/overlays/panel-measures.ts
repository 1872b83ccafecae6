const PANELS = ['popover', 'dropdown-menu', 'select', 'tooltip']
const MEASURES = [
  ...['available-width', 'available-height', 'anchor-width', 'anchor-height', 'transform-origin'].map(
    (name) => `popper-${name}`,
  ),
  ...PANELS.flatMap((panel) => [
    `${panel}-content-available-width`,
    `${panel}-content-available-height`,
    `${panel}-content-transform-origin`,
    `${panel}-trigger-width`,
    `${panel}-trigger-height`,
  ]),
]

/**
 * A floating panel is placed in steps, which write what they measured into properties of the panel. If those were
 * inherited, each step would style everything in the panel anew. Use them on the panel itself only.
 */
export function keepMeasuresToPanels() {
  // Older browsers place panels as well, only later.
  if (!('registerProperty' in CSS)) return
  for (const name of MEASURES) CSS.registerProperty({ name: `--radix-${name}`, inherits: false })
}
