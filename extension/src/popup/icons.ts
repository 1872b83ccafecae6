/*
 * Draws the popup's icons as inline SVG from a table of path data. The name picks the path and how
 * it is painted: `extensions` is filled, the others are stroked. Both ways use `currentColor`, so
 * an icon takes the text colour of the place where it stands. A new outline needs only an entry in
 * the table, drawn on the same grid.
 */
import { shape } from '../shared/element'

/** The outlines are Lucide's, each as one path on its grid of 24 by 24; the puzzle piece stands for the browser's own. */
const DRAWINGS = {
  'arrow-up': 'M5 12l7-7 7 7M12 19V5',
  'arrow-up-right': 'M7 7h10v10M7 17 17 7',
  'audio-lines': 'M2 10v3M6 6v11M10 3v18M14 8v7M18 5v13M22 10v3',
  'circle-alert': 'M2 12a10 10 0 1 0 20 0a10 10 0 1 0-20 0M12 8v4M12 16h.01',
  'circle-check': 'M2 12a10 10 0 1 0 20 0a10 10 0 1 0-20 0M16 9l-5.5 5.5L8 12',
  clock: 'M2 12a10 10 0 1 0 20 0a10 10 0 1 0-20 0M12 6v6l4 2',
  'cloud-off':
    'M10.94 5.274A7 7 0 0 1 15.71 10h1.79a4.5 4.5 0 0 1 4.222 6.057M18.796 18.81A4.5 4.5 0 0 1 17.5 19H9A7 7 0 0 1 5.79 5.78M2 2l20 20',
  extensions:
    'M5 6h3.2a2.6 2.6 0 1 1 4.6 0H16a2 2 0 0 1 2 2v3.2a2.6 2.6 0 1 1 0 4.6V19a2 2 0 0 1-2 2h-3.2a2.6 2.6 0 1 0-4.6 0H5a2 2 0 0 1-2-2v-3.2a2.6 2.6 0 1 0 0-4.6V8a2 2 0 0 1 2-2z',
  loader: 'M21 12a9 9 0 1 1-6.219-8.56',
  mic: 'M12 19v3M19 10v2a7 7 0 0 1-14 0v-2M12 2a3 3 0 0 1 3 3v7a3 3 0 0 1-6 0V5a3 3 0 0 1 3-3z',
  'mic-off':
    'M12 19v3M15 9.34V5a3 3 0 0 0-5.68-1.33M16.95 16.95A7 7 0 0 1 5 12v-2M18.89 13.23A7 7 0 0 0 19 12v-2M2 2l20 20M9 9v3a3 3 0 0 0 5.12 2.12',
  plus: 'M5 12h14M12 5v14',
  user: 'M19 21v-2a4 4 0 0 0-4-4H9a4 4 0 0 0-4 4v2M8 7a4 4 0 1 0 8 0a4 4 0 1 0-8 0',
  video:
    'M16 13l5.223 3.482a.5.5 0 0 0 .777-.416V7.87a.5.5 0 0 0-.752-.432L16 10.5M4 6h10a2 2 0 0 1 2 2v8a2 2 0 0 1-2 2h-10a2 2 0 0 1-2-2v-8a2 2 0 0 1 2-2z',
  'volume-x':
    'M11 4.702a.7.7 0 0 0-1.203-.498L6.413 7.587A1.4 1.4 0 0 1 5.416 8H3a1 1 0 0 0-1 1v6a1 1 0 0 0 1 1h2.416a1.4 1.4 0 0 1 .997.413l3.383 3.384A.7.7 0 0 0 11 19.298zM16.5 14.5l5-5M16.5 9.5l5 5',
  'wifi-off':
    'M12 20h.01M8.5 16.429a5 5 0 0 1 7 0M5 12.859a10 10 0 0 1 5.17-2.69M19 12.859a10 10 0 0 0-2.007-1.523M2 8.82a15 15 0 0 1 4.177-2.643M22 8.82a15 15 0 0 0-11.288-3.764M2 2l20 20',
  x: 'M18 6 6 18M6 6l12 12',
} as const

/**
 * Taken from the table's keys, so a new entry is a valid name at once, and a misspelt one does not
 * compile.
 */
export type IconName = keyof typeof DRAWINGS

/** An icon always goes with words, so screen readers pass over it. */
export function icon(name: IconName, className = 'icon'): SVGElement {
  // Filling paints the inside of open lines too: the arc of `loader` would become a solid shape.
  // The puzzle piece is a closed outline and can be filled.
  const paint = name === 'extensions' ? FILLED : OUTLINED
  return shape(
    'svg',
    { viewBox: '0 0 24 24', class: className, 'aria-hidden': 'true', ...paint },
    shape('path', { d: DRAWINGS[name] }),
  )
}

/**
 * These two constants stand below the function that reads them, so `icon` must not be called
 * before this module has finished loading.
 */
const FILLED = { fill: 'currentColor' }
/**
 * The width is in units of the grid: in an icon of 16 px, 2 of 24 come out about 1.3 px wide. The
 * round ends also turn the tiny `h.01` strokes, as in `circle-alert`, into dots.
 */
const OUTLINED = {
  fill: 'none',
  stroke: 'currentColor',
  'stroke-width': '2',
  'stroke-linecap': 'round',
  'stroke-linejoin': 'round',
}
