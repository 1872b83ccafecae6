import { useState } from 'react'
import { toast } from 'sonner'
import { Button } from '@/components/kit/actions/button'
import { FormFrame } from '@/components/kit/forms/form-frame'
import { Input } from '@/components/kit/forms/input'
import { Label } from '@/components/kit/forms/label'
import { t } from '@/i18n'
import { useDevLoginMutation } from '@/services/auth'
import type { ClientType } from '@/utils/client-environment'

type DevLoginFormProps = {
  onAuthenticated: (desktopCode: string | undefined) => void
  isPending: boolean
}

/** Signs in without a password, on a developer's computer only. */
export function DevLoginForm({ onAuthenticated, isPending }: DevLoginFormProps) {
  const [email, setEmail] = useState('')
  const devLogin = useDevLoginMutation()
  const isDisabled = email === '' || devLogin.isPending || isPending

  const signIn = (client: ClientType) =>
    devLogin.mutate(
      { client, email },
      { onSuccess: onAuthenticated, onError: () => toast.error(t('login.devLoginError')) },
    )

  return (
    <FormFrame
      className="mt-10 flex flex-col gap-3 rounded-xl border border-dashed border-base-border p-4"
      isSending={devLogin.isPending || isPending}
      onSubmit={() => signIn('desktop')}
    >
      <Label htmlFor="dev-login-email">{t('login.devLoginTitle')}</Label>
      <Input
        id="dev-login-email"
        size="sm"
        type="email"
        placeholder={t('login.devLoginPlaceholder')}
        value={email}
        onChange={(event) => setEmail(event.target.value)}
      />
      <Button
        type="submit"
        size="sm"
        variant="secondary"
        disabled={isDisabled}
        isLoading={devLogin.isPending}
      >
        {t('login.devLoginDesktopButton')}
      </Button>
      <Button size="sm" variant="secondary" disabled={isDisabled} onClick={() => signIn('web')}>
        {t('login.devLoginWebButton')}
      </Button>
    </FormFrame>
  )
}
