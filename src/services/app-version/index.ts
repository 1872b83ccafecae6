export { dismissUpdateVersion, useDismissedUpdateVersion } from './update-dismissal'
export {
  APP_VERSION_STATUS,
  DESKTOP_VERSION_QUERY_OPTIONS,
  useDesktopVersion,
  useDesktopVersionStatus,
  useIsDesktopUpdateRequired,
  useWebBuild,
} from './version-queries'
export { holdAutomaticReload, installStaleChunkReload, isChunkLoadError } from './stale-chunks'
export { isFocusInText } from './typed-text'
