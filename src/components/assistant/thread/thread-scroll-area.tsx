import type { ComponentProps } from 'react'
import { cn } from 'tailwind-variants'

const FADE =
  'pointer-events-none sticky z-10 shrink-0 from-base-background to-transparent transition-opacity motion-reduce:transition-none'

/** Scrolls a thread, and fades it out where there is more of it. */
export const ThreadScrollArea = ({ className, children, ...rest }: ComponentProps<'div'>) => (
  <div
    ref={markEdges}
    data-thread-scroll=""
    className={cn('group/thread relative min-h-0 flex-1 overflow-y-auto', className)}
    {...rest}
  >
    <div
      aria-hidden
      className={cn(FADE, 'top-0 -mb-6 h-6 bg-linear-to-b group-data-at-start/thread:opacity-0')}
    />
    {children}
    <div
      aria-hidden
      className={cn(FADE, 'bottom-0 -mt-8 h-8 bg-linear-to-t group-data-at-end/thread:opacity-0')}
    />
  </div>
)

/** Marked on the element itself: a growing answer must not draw the whole thread again. */
function markEdges(area: HTMLElement | null) {
  if (!area) return undefined
  const mark = () => {
    const { scrollTop, clientHeight, scrollHeight } = area
    area.toggleAttribute('data-at-start', scrollTop <= 0)
    // Positions may lie between two pixels.
    area.toggleAttribute('data-at-end', scrollTop + clientHeight >= scrollHeight - 1)
  }
  area.addEventListener('scroll', mark, { passive: true })
  const sizes = new ResizeObserver(mark)
  for (const element of [area, ...area.children]) sizes.observe(element)
  return () => {
    area.removeEventListener('scroll', mark)
    sizes.disconnect()
  }
}
