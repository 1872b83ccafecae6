import { useEffect, useEffectEvent, useRef, type ReactNode } from 'react'
import { cn } from 'tailwind-variants'
import { useIsMobile } from '@/hooks/use-is-mobile'
import { isHorizontalGesture, RESTED, scrollSideways, swipeOf, type SwipeDirection } from './swipe-rules'

type SwipeAreaProps = {
  onSwipe: (direction: SwipeDirection) => void
  className?: string
  children: ReactNode
}

/** On narrow screens a finger, or a trackpad, turns its pages. */
export function SwipeArea({ onSwipe, className, children }: SwipeAreaProps) {
  const area = useRef<HTMLDivElement>(null)
  const isMobile = useIsMobile()
  const swipe = useEffectEvent(onSwipe)
  useEffect(() => {
    // Elsewhere the browser need not ask this page before it scrolls.
    if (!area.current || !isMobile) return undefined
    const listening = new AbortController()
    listenForSwipes(area.current, (direction) => swipe(direction), listening.signal)
    return () => listening.abort()
  }, [isMobile])
  return (
    <div ref={area} className={cn('max-md:touch-pan-y', className)}>
      {children}
    </div>
  )
}

function listenForSwipes(area: HTMLElement, swipe: (direction: SwipeDirection) => void, signal: AbortSignal) {
  let start: Touch | undefined
  let burst = RESTED
  const travelOf = (touch: Touch | undefined) =>
    start && touch && { x: touch.clientX - start.clientX, y: touch.clientY - start.clientY }

  area.addEventListener(
    'touchstart',
    ({ touches }) => (start = touches.length === 1 ? touches[0] : undefined),
    { signal, passive: true },
  )
  area.addEventListener(
    'touchmove',
    (event) => {
      const travel = travelOf(event.touches[0])
      if (travel && event.cancelable && isHorizontalGesture(travel)) event.preventDefault()
    },
    { signal, passive: false },
  )
  area.addEventListener(
    'touchend',
    ({ changedTouches }) => {
      const travel = travelOf(changedTouches[0])
      start = undefined
      const direction = travel && swipeOf(travel)
      if (direction) swipe(direction)
    },
    { signal },
  )
  area.addEventListener('touchcancel', () => (start = undefined), { signal })
  area.addEventListener(
    'wheel',
    (event) => {
      if (!isHorizontalGesture({ x: event.deltaX, y: event.deltaY })) return
      event.preventDefault()
      const before = burst.swipedAt
      burst = scrollSideways(burst, event.deltaX, event.timeStamp)
      if (burst.swipedAt !== before) swipe(burst.sum > 0 ? 'left' : 'right')
    },
    { signal, passive: false },
  )
}
