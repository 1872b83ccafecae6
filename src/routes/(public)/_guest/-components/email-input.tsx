import type { ComponentProps } from 'react'
import { Input } from '@/components/kit/forms/input'
import { t } from '@/i18n'
import { EMAIL_MAX_LENGTH } from '@/services/users'

/** The address that somebody signs in with; password managers keep it beside the password. */
export function EmailInput(props: ComponentProps<typeof Input>) {
  return (
    <Input
      type="email"
      autoComplete="username"
      maxLength={EMAIL_MAX_LENGTH}
      placeholder={t('login.devLoginPlaceholder')}
      {...props}
    />
  )
}
