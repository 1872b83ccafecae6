import { Link } from '@tanstack/react-router'
import { Button } from '@/components/kit/actions/button'
import { t } from '@/i18n'

export const BackToLoginLink = () => (
  <Button variant="tertiary" size="inline" className="self-center" asChild>
    <Link to="/login">{t('forgotPassword.backToLogin')}</Link>
  </Button>
)
