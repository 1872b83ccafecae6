import type { ComponentProps } from 'react'
import { cn } from 'tailwind-variants'

const FADE =
  'pointer-events-none sticky z-10 shrink-0 from-base-background to-transparent transition-opacity motion-reduce:transition-none print:hidden'

/** Scrolls a thread, and fades it out where there is more of it. In a low window what stands around it scrolls, too. */
export const ThreadScrollArea = ({ className, children, ...rest }: ComponentProps<'div'>) => (
  <div
    ref={markEdges}
    data-thread-scroll=""
    className={cn('group/thread relative min-h-56 flex-1 overflow-y-auto', className)}
    {...rest}
  >
    <div
      aria-hidden
      className={cn(FADE, 'top-0 -mb-6 h-6 bg-linear-to-b group-data-at-start/thread:opacity-0')}
    />
    <div data-edge="at-start" />
    {children}
    <div data-edge="at-end" />
    <div
      aria-hidden
      className={cn(FADE, 'bottom-0 -mt-8 h-8 bg-linear-to-t group-data-at-end/thread:opacity-0')}
    />
  </div>
)

/**
 * Marked on the element itself: a growing answer must not draw the whole thread again. The browser tells which edges it
 * sees; asking it with each word would make it lay out the thread twice.
 */
function markEdges(area: HTMLElement | null) {
  if (!area) return undefined
  const edges = new IntersectionObserver(
    (seen) => {
      for (const { target, isIntersecting } of seen) {
        area.toggleAttribute(`data-${target.getAttribute('data-edge')}`, isIntersecting)
      }
    },
    // Positions may lie between two pixels.
    { root: area, rootMargin: '1px' },
  )
  for (const edge of area.querySelectorAll(':scope > [data-edge]')) edges.observe(edge)
  return () => edges.disconnect()
}
