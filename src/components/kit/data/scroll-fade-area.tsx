import { useEffect, useState, type ComponentProps } from 'react'
import { tv } from 'tailwind-variants'

type Orientation = 'vertical' | 'horizontal'

const scrollFadeAreaVariants = tv({
  variants: {
    orientation: {
      vertical: 'overflow-y-auto',
      horizontal: '[scrollbar-width:none] overflow-x-auto',
    },
    isAtStart: { true: '' },
    isAtEnd: { true: '' },
  },
  compoundVariants: [
    { orientation: 'vertical', isAtStart: false, class: 'mask-t-from-[calc(100%-2rem)]' },
    { orientation: 'vertical', isAtEnd: false, class: 'mask-b-from-[calc(100%-2rem)]' },
    { orientation: 'horizontal', isAtStart: false, class: 'mask-l-from-[calc(100%-2rem)]' },
    { orientation: 'horizontal', isAtEnd: false, class: 'mask-r-from-[calc(100%-2rem)]' },
  ],
})

type ScrollFadeAreaProps = Omit<ComponentProps<'div'>, 'ref'> & { orientation?: Orientation }

/** Scrolls, and fades at an edge behind which there is more. */
export function ScrollFadeArea({ orientation = 'vertical', className, ...props }: ScrollFadeAreaProps) {
  const { ref, ...edges } = useScrollEdges(orientation)
  return (
    <div
      data-slot="scroll-fade-area"
      ref={ref}
      className={scrollFadeAreaVariants({ orientation, ...edges, className })}
      {...props}
    />
  )
}

const BOTH_EDGES = { isAtStart: true, isAtEnd: true }

function useScrollEdges(orientation: Orientation) {
  const [element, setElement] = useState<HTMLElement | null>(null)
  const [edges, setEdges] = useState(BOTH_EDGES)

  useEffect(() => {
    if (!element) return undefined
    const measure = () => {
      const { isAtStart, isAtEnd } = edgesOf(element, orientation)
      setEdges((known) =>
        known.isAtStart === isAtStart && known.isAtEnd === isAtEnd ? known : { isAtStart, isAtEnd },
      )
    }
    measure()
    element.addEventListener('scroll', measure, { passive: true })
    const sizes = new ResizeObserver(measure)
    sizes.observe(element)
    const contents = new MutationObserver(measure)
    contents.observe(element, { childList: true, subtree: true })
    return () => {
      element.removeEventListener('scroll', measure)
      sizes.disconnect()
      contents.disconnect()
    }
  }, [element, orientation])

  return { ref: setElement, ...edges }
}

function edgesOf(element: HTMLElement, orientation: Orientation) {
  const [position, visible, whole] =
    orientation === 'vertical'
      ? [element.scrollTop, element.clientHeight, element.scrollHeight]
      : [element.scrollLeft, element.clientWidth, element.scrollWidth]
  // Positions may lie between two pixels.
  return { isAtStart: position <= 0, isAtEnd: position + visible >= whole - 1 }
}
