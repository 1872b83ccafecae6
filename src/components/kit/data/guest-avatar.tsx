import { useState, type ComponentProps } from 'react'
import { cn, tv, type VariantProps } from 'tailwind-variants'

const guestAvatarVariants = tv({
  base: 'inline-flex shrink-0 items-center justify-center overflow-hidden rounded-full bg-brand-background-subtle font-medium text-brand-foreground-subtle uppercase select-none',
  variants: {
    size: { sm: 'size-5 text-xs', md: 'size-7 text-sm' },
    muted: { true: 'text-base-foreground opacity-60' },
  },
  defaultVariants: { size: 'md' },
})

type Guest = {
  imageUrl?: string | null
  initials: string
  /** The person's name. */
  label: string
}

type GuestAvatarProps = Omit<ComponentProps<'span'>, 'children'> &
  Guest &
  VariantProps<typeof guestAvatarVariants>

/** The round picture of a person, or the initials. */
export function GuestAvatar({
  imageUrl,
  initials,
  label,
  size,
  muted,
  className,
  ...props
}: GuestAvatarProps) {
  const [hasFailed, setHasFailed] = useState(false)
  const shared = {
    'data-slot': 'guest-avatar',
    title: label,
    className: guestAvatarVariants({ size, muted, className }),
    ...props,
  }
  if (imageUrl && !hasFailed) {
    return (
      <span {...shared}>
        <img
          src={imageUrl}
          alt={label}
          referrerPolicy="no-referrer"
          className="size-full object-cover"
          onError={() => setHasFailed(true)}
        />
      </span>
    )
  }
  return (
    <span role="img" aria-label={label} {...shared}>
      <span aria-hidden>{initials}</span>
    </span>
  )
}

/** The initials stand in the part that the next avatar leaves free. */
const overlapClassName = {
  sm: 'text-[0.5rem] not-first:-ml-1.5 not-last:not-has-[img]:pr-1.5',
  md: 'text-[0.6875rem] not-first:-ml-2 not-last:not-has-[img]:pr-2',
}

type GuestAvatarStackProps = Omit<ComponentProps<'span'>, 'children'> & {
  guests: Guest[]
  max?: number
  /** Let the count take the last of the `max` places instead of standing after them. */
  reserveSlotForCount?: boolean
  size?: 'sm' | 'md'
}

/** The first few people, overlapping, and how many more there are. */
export function GuestAvatarStack({
  guests,
  max = 3,
  reserveSlotForCount = false,
  size = 'sm',
  className,
  ...props
}: GuestAvatarStackProps) {
  const places = reserveSlotForCount && guests.length > max ? max - 1 : max
  const shown = guests.slice(0, Math.max(places, 0))
  const hiddenCount = guests.length - shown.length
  if (shown.length === 0) return null

  const stacked = cn('ring-2 ring-base-background', overlapClassName[size])
  return (
    <span
      role="img"
      data-slot="guest-avatar-stack"
      className={cn('inline-flex items-center', className)}
      {...props}
    >
      {shown.map(({ imageUrl, initials, label }, index) => (
        <GuestAvatar
          // People without an address can share a name, so the place is part of the key.
          key={`${label}-${index}`}
          aria-hidden
          size={size}
          className={stacked}
          imageUrl={imageUrl}
          initials={initials}
          label={label}
        />
      ))}
      {hiddenCount > 0 && (
        <span
          aria-hidden
          data-slot="guest-avatar-stack-overflow"
          className={guestAvatarVariants({
            size,
            className: cn(stacked, 'bg-disable-background text-base-foreground-placeholder'),
          })}
        >
          +{hiddenCount}
        </span>
      )}
    </span>
  )
}
