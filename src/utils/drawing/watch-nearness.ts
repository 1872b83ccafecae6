/** Tells whether an element is in the window or less than `distance` away from it, until it is given up. */
export function watchNearness(element: Element, distance: string, tell: (isNear: boolean) => void) {
  const watching = new IntersectionObserver(
    (records) => tell(records.at(-1)?.isIntersecting === true),
    // The first counts in the window alone: what a scrolled box cuts off is near only by the second.
    { rootMargin: distance, scrollMargin: distance },
  )
  watching.observe(element)
  return () => watching.disconnect()
}
