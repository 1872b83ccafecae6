import { Link, useSearch } from '@tanstack/react-router'
import { Button } from '@/components/kit/actions/button'
import { t } from '@/i18n'

/** With what the sign-in was for. */
export function BackToLoginLink() {
  const { redirect, link } = useSearch({ strict: false })
  return (
    <Button variant="tertiary" size="inline" className="self-center" asChild>
      <Link to="/login" search={{ redirect: redirect || undefined, link }}>
        {t('forgotPassword.backToLogin')}
      </Link>
    </Button>
  )
}
