/*
 * Lists the rules for a new password and marks each one as met or not. It watches a single field
 * of the form, so every change to the value renders the list again with fresh results. It only
 * displays them: nothing here refuses a password or writes to the form.
 */
import { useId } from 'react'
import { useWatch, type Control, type FieldPathByValue, type FieldValues } from 'react-hook-form'
import { cn } from 'tailwind-variants'
import { t } from '@/i18n'
import { PASSWORD_MIN_LENGTH, PASSWORD_PATTERN } from '@/utils/texts/password-rules'
import { Icons } from '../foundations/icons'

type PasswordRequirementsProps<Values extends FieldValues> = {
  control: Control<Values>
  /**
   * Accepts only paths whose value is a string, since the rules are tested on text.
   */
  name: FieldPathByValue<Values, string>
}

/** The rules of a new password, ticked off while it is typed. */
export function PasswordRequirements<Values extends FieldValues>({
  control,
  name,
}: PasswordRequirementsProps<Values>) {
  // A field without a value yet counts as an empty password, so that reading its length doesn't
  // fail.
  const password: string = useWatch({ control, name }) ?? ''
  const headingId = useId()
  const field = t('form.password')
  // The patterns must not carry the global flag: test would then remember its last position and
  // give changing results between renders. The texts double as React keys, so no two may be equal.
  const requirements = [
    {
      text: t('form.errors.minLength', { field, length: PASSWORD_MIN_LENGTH }),
      isMet: password.length >= PASSWORD_MIN_LENGTH,
    },
    { text: t('form.errors.requiresUppercase'), isMet: PASSWORD_PATTERN.uppercase.test(password) },
    { text: t('form.errors.requiresLowercase'), isMet: PASSWORD_PATTERN.lowercase.test(password) },
    { text: t('form.errors.containsNumber', { field }), isMet: PASSWORD_PATTERN.digit.test(password) },
    { text: t('form.errors.requiresSpecialChar'), isMet: PASSWORD_PATTERN.special.test(password) },
  ]
  return (
    <div data-slot="password-requirements" className="rounded-lg bg-disable-background p-4 text-sm">
      <p id={headingId} className="font-medium text-base-foreground">
        {t('form.passwordMustInclude')}
      </p>
      <div role="group" aria-labelledby={headingId} className="mt-2 flex flex-col gap-1.5">
        {requirements.map(({ text, isMet }) => (
          <Requirement key={text} text={text} isMet={isMet} />
        ))}
      </div>
    </div>
  )
}

function Requirement({ text, isMet }: { text: string; isMet: boolean }) {
  // The icon is hidden from screen readers; aria-checked says the same for them.
  const Icon = isMet ? Icons.CircleCheck : Icons.Circle
  return (
    <div
      data-slot="password-requirements-item"
      // A box that ticks itself: this is how a screen reader learns whether the rule is met.
      role="checkbox"
      aria-checked={isMet}
      aria-disabled
      className={cn(
        'flex items-start gap-2',
        isMet ? 'text-success-foreground-subtle' : 'text-base-foreground-placeholder',
      )}
    >
      <Icon aria-hidden className="mt-0.5 shrink-0" />
      {text}
    </div>
  )
}
