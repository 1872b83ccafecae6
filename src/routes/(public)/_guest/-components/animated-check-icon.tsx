import { cn } from 'tailwind-variants'

const DRAWS_ITSELF =
  'transition-[stroke-dashoffset] ease-out [stroke-dasharray:1] starting:[stroke-dashoffset:1]'

/** A circle and a tick that draw themselves, one after the other. */
export const AnimatedCheckIcon = () => (
  <svg
    aria-hidden
    viewBox="0 0 64 64"
    fill="none"
    stroke="currentColor"
    strokeWidth={4}
    strokeLinecap="round"
    strokeLinejoin="round"
    className="size-16 text-success-ring"
  >
    <circle
      cx={32}
      cy={32}
      r={28}
      pathLength={1}
      className={cn('origin-center -rotate-90 duration-500', DRAWS_ITSELF)}
    />
    <path d="M20 33L28.5 41.5L45 24" pathLength={1} className={cn('delay-500 duration-300', DRAWS_ITSELF)} />
  </svg>
)
