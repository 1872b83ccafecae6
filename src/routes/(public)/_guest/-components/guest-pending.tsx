import { t } from '@/i18n'
import { WorkingView } from '../../-components/working-view'
import { GuestLayout } from './layout/guest-layout'

/** Until the file of a page has come that the sign-in page doesn't wait for. */
export const GuestPending = () => (
  <GuestLayout>
    <WorkingView text={t('login.openingPage')} />
  </GuestLayout>
)
