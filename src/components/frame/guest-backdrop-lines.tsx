import { cn } from 'tailwind-variants'

/** One calm curve behind everything else; with `isDrawn` it draws itself from its start. */
export function GuestBackdropLines({ isDrawn = false }: { isDrawn?: boolean }) {
  return (
    <svg
      aria-hidden
      viewBox="0 0 1440 1024"
      preserveAspectRatio="none"
      fill="none"
      className={cn(
        'pointer-events-none absolute inset-0 size-full text-brand-border opacity-40',
        isDrawn &&
          'transition-[clip-path] duration-[2400ms] [clip-path:inset(0)] starting:[clip-path:inset(0_100%_0_0)]',
      )}
    >
      <path
        d="M0 214C170 168 330 150 470 214C690 314 690 700 920 834C1070 922 1250 930 1440 926"
        stroke="currentColor"
        strokeWidth={2}
        vectorEffect="non-scaling-stroke"
      />
    </svg>
  )
}
