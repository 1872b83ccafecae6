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
export { handleSessionExpired, redirectToLogin, registerRouter } from './session-expiry'
export {
  clearSignedIn,
  endCurrentSession,
  performLogout,
  resetAnalyticsIfSignedIn,
  useSignOut,
} from './sign-out'
export { beforeSignOut, onSignedOut, onSignInCleared, registerLogoutCallback } from './sign-out-hooks'
