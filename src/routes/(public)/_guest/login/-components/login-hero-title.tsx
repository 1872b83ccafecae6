import { t } from '@/i18n'

export const LoginHeroTitle = () => (
  <h1 className="text-center text-3xl font-semibold">{t('login.heroTitle')}</h1>
)
