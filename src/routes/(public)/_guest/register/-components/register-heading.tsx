import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { GuestHeading } from '../../-components/guest-heading'

export const RegisterHeading = () => <GuestHeading icon={Icons.User} title={t('register.title')} />
