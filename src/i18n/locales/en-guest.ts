import common from './en/common.json'
import routeError from './en/routeError.json'
import legal from './en/legal.json'
import foreignDesktopHost from './en/foreignDesktopHost.json'
import form from './en/form.json'
import guestPanel from './en/guestPanel.json'
import login from './en/login.json'
import forgotPassword from './en/forgotPassword.json'
import resetPassword from './en/resetPassword.json'
import register from './en/register.json'
import maintenance from './en/maintenance.json'

/** The English texts of the first download: start-up, sign-in, invitations and what every page may show. */
export const GUEST_TEXTS = {
  common,
  routeError,
  legal,
  foreignDesktopHost,
  form,
  guestPanel,
  login,
  forgotPassword,
  resetPassword,
  register,
  maintenance,
}
