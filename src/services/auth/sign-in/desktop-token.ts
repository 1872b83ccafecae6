import { desktopBridge } from '@/config/environment/desktop-bridge'
import { reportDesktopTokenPersistFailure } from '@/config/monitoring/error-reports'
import { setAccessToken } from '../auth-store'
import { exchangeDesktopToken } from './session-api'

/** Turns the code that the browser handed over into the desktop application's session, kept by the shell. */
export async function takeDesktopSession(code: string): Promise<void> {
  const token = await exchangeDesktopToken(code)
  await desktopBridge()?.storeAuthToken(token).catch(reportDesktopTokenPersistFailure)
  setAccessToken(token)
}
