import { motion, type HTMLMotionProps } from 'motion/react'
import { tv } from 'tailwind-variants'
import type { useTideDock } from '../dock/use-tide-dock'

const layerVariants = tv({
  // How high a sheet may become, and how far before the middle of its edge the layer starts.
  base: 'fixed [--wp-tide-sheet-max-height:440px] [--wp-tide-stack-anchor:18px]',
  variants: {
    edge: {
      left: 'top-[calc(50%-var(--wp-tide-stack-anchor))] left-0',
      right: 'top-[calc(50%-var(--wp-tide-stack-anchor))] right-0',
      bottom: 'bottom-0 left-[calc(50%-var(--wp-tide-stack-anchor))]',
    },
  },
})

type TideLayerProps = HTMLMotionProps<'div'> & { dock: ReturnType<typeof useTideDock> }

/** What stands at the dock and follows the pointer while the widget is dragged. */
export const TideLayer = ({ dock, className, ...props }: TideLayerProps) => (
  <motion.div
    data-dock={dock.edge}
    data-dragging={dock.isDragging}
    className={layerVariants({ edge: dock.edge, className })}
    style={dock.offset}
    {...props}
  />
)
