import { Icons } from '@/components/kit/foundations/icons'

/** Covers the idle pill; its click is the pill's. */
export const PillStartButton = ({ name, isOpen }: { name: string; isOpen: boolean }) => (
  <button
    type="button"
    aria-label={name}
    className="absolute inset-0 grid place-items-center rounded-full focus-ring-inset"
  >
    <Icons.Mic aria-hidden className={isOpen ? 'transition-opacity' : 'opacity-0'} />
  </button>
)
