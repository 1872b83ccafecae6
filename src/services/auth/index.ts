export {
  clearAccessToken,
  getAuthStoreState,
  markSignedIn,
  setAccessToken,
  useAccessToken,
  useAuthStore,
  useIsAuthenticated,
} from './auth-store'
export { logout, useLogoutMutation } from './logout'
export { registerRouter } from './session-expiry'
export { openByLink, refuseStranger } from './session-in-doubt'
export { holdSession } from './session-in-use'
export { clearSignedIn, endCurrentSession, performLogout, useSignOut } from './sign-out'
export {
  awaitUser,
  expectedUser,
  forThisUser,
  isUserAway,
  isUserExpectedBack,
  isUserGone,
  onSuccession,
  userArrived,
  userOfPage,
} from './user-presence'
export { followOtherTabs } from './other-tabs'
export { isSignOutUnsent, repeatUnsentSignOut } from './unsent-sign-out'
export {
  beforeSignOut,
  onSignedOut,
  onSignInCleared,
  registerLogoutCallback,
  saveBeforeSignOut,
} from './sign-out-hooks'

export type { Registration } from './sign-in/account-api'
export { authApi, quillmereAuthApi } from './sign-in/api'
export { emailOfGoogleCredential } from './sign-in/google-credential'
export {
  clearPendingBaaAcceptance,
  CONSENTS,
  readPendingBaaAcceptance,
  savePendingBaaAcceptance,
  type Consent,
  type PendingBaaAcceptance,
} from './sign-in/pending-consent'
export type { LoginMethod } from './sign-in/session-api'
export {
  isCaptchaTokenError,
  isLoginExpiredError,
  isSignInToLinkError,
  loginErrorKey,
  loginFailureKind,
  oneTimePasswordErrorKey,
  quillmereLoginErrorKey,
  sorvantaLoginErrorKey,
} from './sign-in/failures'
export {
  useAccountHandoffMutation,
  useDevLoginMutation,
  useExchangeDesktopTokenMutation,
  useForgotPasswordMutation,
  useGoogleLoginMutation,
  useLoginMutation,
  useRegisterMutation,
  useResetPasswordMutation,
  useTwoFactorChallengeMutation,
} from './sign-in/mutations'
