import { useEffect, useEffectEvent, useRef, type RefObject } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'

type Point = { x: number; y: number }

const isWithin = ({ left, right, top, bottom }: DOMRect, { x, y }: Point) =>
  left <= x && x <= right && top <= y && y <= bottom

/**
 * The window is as tall as the screen. Where it shows no card, clicks go to the application below; the shell still
 * reports how the pointer moves.
 */
export function useClickThrough(list: RefObject<HTMLElement | null>, isEmpty: boolean) {
  const pointer = useRef<Point | null>(null)
  const isClickThrough = useRef(true)

  const update = useEffectEvent(() => {
    const place = !isEmpty && list.current?.getBoundingClientRect()
    const isNowClickThrough = !(place && pointer.current && isWithin(place, pointer.current))
    if (isNowClickThrough === isClickThrough.current) return
    isClickThrough.current = isNowClickThrough
    desktopBridge()?.toastSetIgnoreMouseEvents(isNowClickThrough)
  })

  useEffect(() => {
    const listening = new AbortController()
    const follow = (point: Point | null) => {
      pointer.current = point
      update()
    }
    const { signal } = listening
    window.addEventListener('mousemove', ({ clientX, clientY }) => follow({ x: clientX, y: clientY }), {
      signal,
    })
    document.documentElement.addEventListener('mouseleave', () => follow(null), { signal })
    return () => listening.abort()
  }, [])

  // With each card that it sends, the shell makes the window click-through, also under a pointer that rests on a card.
  useEffect(() => desktopBridge()?.onToastPush(() => (isClickThrough.current = true)), [])
  useEffect(() => update())
}
