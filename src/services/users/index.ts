export * from './records'
export * from './account-forms'
export {
  deleteAccountConfirmSchema,
  deleteAccountFormSchema,
  isDeleteAccountRefusedError,
  profileFormSchema,
} from './profile-forms'
export { fetchMe, recordDesktopDownload, recordExtensionStoreOpened } from './api'
export { useEntitlements, useMe, userQueries, useWeekStartsOn } from './queries'
export { isDesktopAppActive, patchMe, refreshMe, replaceMe, stampMeTimestamp } from './cached-me'
export * from './change-me'
export { useDesktopAuthTokenSync } from './desktop-token-sync'
export { useUserLocalFlag } from './user-local-flag'
export { useTimezoneSync } from './timezone-sync'
