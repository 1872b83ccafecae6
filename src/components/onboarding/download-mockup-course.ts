import { prefersReducedMotion } from '@/utils/drawing/reduced-motion'

const LOOP_MS = 10_000

type Step = Omit<Keyframe, 'offset'> & {
  /** Percent of the loop. */
  at: number
}

/** For the `ref` of an element that runs through these steps again and again, together with all others. */
function play(...steps: Step[]) {
  const course = steps.map(({ at, ...look }) => ({ easing: 'ease-in-out', ...look, offset: at / 100 }))
  return (element: Element | null) => {
    if (prefersReducedMotion()) return undefined
    const animation = element?.animate(course, { duration: LOOP_MS, iterations: Infinity })
    return () => animation?.cancel()
  }
}

const HIDDEN = { opacity: 0 }
const SHOWN = { opacity: 1 }
const IN_PLACE = { translate: '0 0', scale: 1 }

/** A disk image is downloaded and opened, and the application dragged to its folder. */
export const DOWNLOAD_COURSE = {
  card: play(
    { at: 0, ...HIDDEN, translate: '0 -16px' },
    { at: 4, ...HIDDEN, translate: '0 -16px' },
    { at: 8, ...SHOWN, ...IN_PLACE },
    { at: 27, ...SHOWN, ...IN_PLACE },
    { at: 30, ...HIDDEN, translate: '0 -10px', scale: 0.96 },
    { at: 100, ...HIDDEN, translate: '0 -10px', scale: 0.96 },
  ),
  progress: play(
    { at: 0, scale: '0 1' },
    { at: 7, scale: '0 1' },
    { at: 20, scale: '1 1' },
    { at: 30, scale: '1 1', easing: 'step-end' },
    { at: 31, scale: '0 1' },
    { at: 100, scale: '0 1' },
  ),
  fileHighlight: play(
    { at: 0, ...HIDDEN, easing: 'step-end' },
    { at: 26, ...SHOWN, easing: 'step-end' },
    { at: 28, ...HIDDEN },
    { at: 100, ...HIDDEN },
  ),
  fileManager: play(
    { at: 0, ...HIDDEN, translate: '0 12px', scale: 0.92 },
    { at: 30, ...HIDDEN, translate: '0 12px', scale: 0.92 },
    { at: 35, ...SHOWN, ...IN_PLACE },
    { at: 88, ...SHOWN, ...IN_PLACE },
    { at: 94, ...HIDDEN, ...IN_PLACE },
    { at: 100, ...HIDDEN, ...IN_PLACE },
  ),
  applicationIcon: play(
    { at: 0, ...SHOWN, ...IN_PLACE },
    { at: 43, ...SHOWN, ...IN_PLACE },
    { at: 45, ...SHOWN, translate: '0 -8px', scale: 1.06 },
    { at: 57, ...SHOWN, translate: '204px 0', scale: 1.04 },
    { at: 60, ...HIDDEN, translate: '204px 0', scale: 0.28, easing: 'step-end' },
    { at: 100, ...SHOWN, ...IN_PLACE },
  ),
  applicationLabel: play(
    { at: 0, ...SHOWN },
    { at: 56, ...SHOWN },
    { at: 60, ...HIDDEN },
    { at: 93, ...HIDDEN, easing: 'step-end' },
    { at: 100, ...SHOWN },
  ),
  folder: play(
    { at: 0, scale: 1 },
    { at: 58, scale: 1 },
    { at: 61, scale: 1.14 },
    { at: 64, scale: 1 },
    { at: 100, scale: 1 },
  ),
  check: play(
    { at: 0, ...HIDDEN, scale: 0.4 },
    { at: 59, ...HIDDEN, scale: 0.4 },
    { at: 63, ...SHOWN, scale: 1 },
    { at: 88, ...SHOWN, scale: 1 },
    { at: 93, ...HIDDEN, scale: 1 },
    { at: 100, ...HIDDEN, scale: 1 },
  ),
  pointer: play(
    { at: 0, translate: '288px 250px' },
    { at: 20, translate: '288px 250px' },
    { at: 26, translate: '452px 114px' },
    { at: 29, translate: '452px 114px' },
    { at: 40, translate: '235px 274px' },
    { at: 45, translate: '235px 266px' },
    { at: 57, translate: '439px 270px' },
    { at: 90, translate: '439px 270px' },
    { at: 100, translate: '288px 250px' },
  ),
}
