import type { ComponentProps } from 'react'
import { tv } from 'tailwind-variants'

type Orientation = 'vertical' | 'horizontal'

/** For what `markColumnsBeyond` marks. */
export const FADING_COLUMNS =
  'data-more-before:mask-l-from-[calc(100%-2rem)] data-more-after:mask-r-from-[calc(100%-2rem)] print:mask-none'

const scrollFadeAreaVariants = tv({
  variants: {
    orientation: {
      vertical: [
        'overflow-y-auto',
        'data-more-before:mask-t-from-[calc(100%-2rem)] data-more-after:mask-b-from-[calc(100%-2rem)]',
      ],
      horizontal: ['[scrollbar-width:none] overflow-x-auto', FADING_COLUMNS],
    },
  },
})

type ScrollFadeAreaProps = Omit<ComponentProps<'div'>, 'ref'> & { orientation?: Orientation }

/** Scrolls, and fades at an edge behind which there is more. */
export const ScrollFadeArea = ({ orientation = 'vertical', className, ...props }: ScrollFadeAreaProps) => (
  <div
    data-slot="scroll-fade-area"
    ref={orientation === 'vertical' ? markRowsBeyond : markColumnsBeyond}
    className={scrollFadeAreaVariants({ orientation, className })}
    {...props}
  />
)

const markRowsBeyond = markBeyond((area) => [area.scrollTop, area.clientHeight, area.scrollHeight])
export const markColumnsBeyond = markBeyond((area) => [area.scrollLeft, area.clientWidth, area.scrollWidth])

/**
 * Marked on the element itself, and first measured when the browser has laid it out anyway: a long chat has hundreds of
 * tables, and each would otherwise lay out all of it.
 */
function markBeyond(read: (area: HTMLElement) => [position: number, visible: number, whole: number]) {
  return (area: HTMLElement | null) => {
    if (!area) return undefined
    const mark = () => {
      const [position, visible, whole] = read(area)
      area.toggleAttribute('data-more-before', position > 0)
      // Positions may lie between two pixels.
      area.toggleAttribute('data-more-after', position + visible < whole - 1)
    }
    area.addEventListener('scroll', mark, { passive: true })
    const sizes = new ResizeObserver(mark)
    sizes.observe(area)
    const contents = new MutationObserver(mark)
    contents.observe(area, { childList: true, subtree: true })
    return () => {
      area.removeEventListener('scroll', mark)
      sizes.disconnect()
      contents.disconnect()
    }
  }
}
