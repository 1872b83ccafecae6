/*
 * Builds the product mark as inline SVG. Each part is painted with a gradient from the same
 * drawing's `defs`, found by its id, so an id in `url(#...)` and the one given to `gradient` must
 * change together.
 */
import { shape } from '../shared/element'

type Point = readonly [x: number, y: number]

/** The product mark: a ring open at the upper right, where the dot stands, around the core. */
export function markSvg(): SVGElement {
  // The core and its shade share this shape, so they cover each other exactly. Turning a circle
  // about its own centre moves only its gradient.
  const core = { cx: '18', cy: '18', r: '6', transform: 'rotate(140 18 18)' }
  // The ring's arc runs clockwise from (30, 18) the long way to (18, 6): three quarters of a
  // circle around (18, 18).
  return shape(
    'svg',
    { viewBox: '0 0 40 35', class: 'mark', fill: 'none', 'aria-hidden': 'true' },
    shape('path', {
      d: 'M30 18A12 12 0 1 1 18 6',
      stroke: 'url(#hv-mark-ring)',
      'stroke-width': '6',
      'stroke-linecap': 'round',
    }),
    shape('circle', { cx: '27.5', cy: '8.5', r: '4', fill: 'url(#hv-mark-dot)' }),
    shape('circle', { ...core, fill: 'url(#hv-mark-core)' }),
    shape('circle', { ...core, fill: 'url(#hv-mark-core-shade)' }),
    shape(
      'defs',
      {},
      gradient('hv-mark-ring', [32, 19], [14, 5], { 0: '#16385F', 1: '#6388D4' }),
      gradient('hv-mark-dot', [27.5, 4.5], [27.5, 12.5], { 0: '#0B1C32', 1: '#21558F' }),
      gradient('hv-mark-core', [23, 15.5], [13, 20.5], { 0: '#21558F', 1: '#16385F' }),
      gradient('hv-mark-core-shade', [24.5, 15], [12, 20], { 0: '#0B1C32', 0.35: '#16385F', 1: '#21558F' }),
    ),
  )
}

/** Colours by their place between the two points. */
function gradient(id: string, [x1, y1]: Point, [x2, y2]: Point, colours: Record<number, string>): SVGElement {
  // The stops below are sorted because an object lists whole-number keys first: 0, 0.35 and 1
  // would come as 0, 1, 0.35, and SVG needs rising offsets.
  const ends = { x1: String(x1), y1: String(y1), x2: String(x2), y2: String(y2) }
  const stops = Object.entries(colours)
    .toSorted(([one], [other]) => Number(one) - Number(other))
    .map(([offset, colour]) => shape('stop', { offset, 'stop-color': colour }))
  return shape('linearGradient', { id, gradientUnits: 'userSpaceOnUse', ...ends }, ...stops)
}
