/*
 * Draws a one-time code as separate boxes over a single input. The root holds the real input and
 * provides a context with the state of each character, from which every box reads its own entry by
 * index. Boxes therefore work only inside the root. Disabled and invalid states are set on the
 * input and reach the look through the root's container.
 */
import { OTPInput, OTPInputContext } from 'input-otp'
import { useContext, type ComponentProps } from 'react'
import { cn } from 'tailwind-variants'

/** A one-time code: one real text input underneath, drawn as one box for each character. */
export const InputOTP = { Root, Group, Slot }

function Root({ className, containerClassName, ...props }: ComponentProps<typeof OTPInput>) {
  return (
    <OTPInput
      data-slot="input-otp"
      containerClassName={cn(
        'group/otp flex max-w-full items-center gap-2 has-disabled:cursor-not-allowed has-disabled:opacity-50',
        containerClassName,
      )}
      className={cn('disabled:cursor-not-allowed', className)}
      {...props}
    />
  )
}

function Group({ className, ...props }: ComponentProps<'div'>) {
  return <div data-slot="input-otp-group" className={cn('flex min-w-0 items-center', className)} {...props} />
}

/**
 * Counts from 0. An index for which the context has no entry gives an empty, inactive box instead
 * of an error, so the number of boxes has to be matched to the root's maxLength by the caller.
 */
function Slot({ index, className, ...props }: ComponentProps<'div'> & { index: number }) {
  const slot = useContext(OTPInputContext).slots[index]
  return (
    <div
      data-slot="input-otp-slot"
      data-active={slot?.isActive}
      className={cn(
        'relative -ml-px flex size-9 items-center justify-center border border-base-border bg-base-background text-sm text-base-foreground tabular-nums transition-colors',
        'first:ml-0 first:rounded-l-md last:rounded-r-md',
        'data-[active=true]:z-10 data-[active=true]:border-brand-ring data-[active=true]:ring-2 data-[active=true]:ring-brand-ring',
        'group-has-aria-invalid/otp:border-danger-ring group-has-aria-invalid/otp:data-[active=true]:ring-danger-ring',
        className,
      )}
      {...props}
    >
      {slot?.char}
      {slot?.hasFakeCaret && (
        <span className="h-4 w-0.5 animate-caret-blink bg-base-foreground [animation-duration:1s]" />
      )}
    </div>
  )
}
