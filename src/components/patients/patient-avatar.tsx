/*
 * Draws a round badge with a patient's initials. Each is the first whole character of the trimmed
 * name, in capitals: ' zora' and 'Quill' give ZQ, and a blank name adds nothing. Screen readers
 * skip it, so the name must stand beside it.
 */
import { tv, type VariantProps } from 'tailwind-variants'
import type { Patient } from '@/services/patients'

/**
 * Without a `size`, `sm` applies.
 */
const avatarVariants = tv({
  base: [
    'inline-flex shrink-0 items-center justify-center rounded-full bg-brand-background-subtle font-medium',
    'text-brand-foreground-subtle select-none',
  ],
  variants: { size: { xs: 'size-6 text-xs', sm: 'size-9 text-sm', md: 'size-11 text-base' } },
  defaultVariants: { size: 'sm' },
})

type PatientAvatarProps = VariantProps<typeof avatarVariants> & {
  patient: Pick<Patient, 'firstName' | 'lastName'>
}

/** The initials, beside the written name. */
export const PatientAvatar = ({ patient, size }: PatientAvatarProps) => (
  <span data-slot="patient-avatar" aria-hidden className={avatarVariants({ size })}>
    {initialOf(patient.firstName)}
    {initialOf(patient.lastName)}
  </span>
)

/** Some letters take two places in a text. */
const initialOf = (name: string) => (Array.from(name.trim())[0] ?? '').toUpperCase()
