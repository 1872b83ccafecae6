import { prefersReducedMotion } from '@/utils/reduced-motion'

/** So close to the end, a reader counts as being there. */
const END_ZONE_PX = 50

/**
 * Keeps a growing text at its end, unless the reader has scrolled up: `<div ref={autoscroll}>` around one element.
 * Only moving up counts as leaving, so that a long new line does not end the following halfway.
 */
export function autoscroll(container: HTMLElement | null) {
  if (!container) return undefined
  let isFollowing = true
  let lastTop = container.scrollTop
  const distanceToEnd = () => container.scrollHeight - container.scrollTop - container.clientHeight

  function noteScroll() {
    if (distanceToEnd() < END_ZONE_PX) isFollowing = true
    else if (container && container.scrollTop < lastTop) isFollowing = false
    lastTop = container?.scrollTop ?? 0
  }

  function scrollToBottomIfNeeded() {
    if (!isFollowing) return
    const isNear = distanceToEnd() < (container?.clientHeight ?? 0)
    container?.scrollTo({
      top: container.scrollHeight,
      behavior: isNear && !prefersReducedMotion() ? 'smooth' : 'instant',
    })
  }

  const growth = new ResizeObserver(scrollToBottomIfNeeded)
  growth.observe(container)
  for (const content of container.children) growth.observe(content)
  container.addEventListener('scroll', noteScroll, { passive: true })
  return () => {
    growth.disconnect()
    container.removeEventListener('scroll', noteScroll)
  }
}
