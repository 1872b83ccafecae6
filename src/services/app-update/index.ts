import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { useDesktopAppUpdate } from './use-desktop-app-update'
import { useWebAppUpdate } from './use-web-app-update'

export {
  MOVE_TO_APPLICATIONS_ERROR,
  UPDATE_LEVEL,
  type AppUpdateState,
  type MoveOffer,
  type MoveToApplicationsError,
} from './records'
export { useDesktopUpdateWork } from './use-desktop-update-work'
export { useDesktopAppUpdate }

/** The one update state of the page, the same for every screen. */
export const useAppUpdate = IS_DESKTOP_APP ? useDesktopAppUpdate : useWebAppUpdate
