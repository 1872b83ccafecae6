import { captureLanding } from '@/services/attribution'
import { installStaleChunkReload } from '@/services/app-version'
import { reportMicRecoveryAfterReload } from '@/services/microphone'
import { syncTheme } from '@/services/theme'
import { initAnalytics } from '@/config/analytics'
import { initErrorReporting } from '@/config/monitoring'
import { router } from '@/routes/router'
import { isAuxRenderer } from '@/utils/client-environment'
import { startScreens } from './start-screens'
import './components/kit/theme.css'

if (isAuxRenderer()) {
  document.body.className = 'overflow-hidden bg-transparent'
  document.body.dataset['auxRenderer'] = ''
}
initErrorReporting(router)
installStaleChunkReload()
initAnalytics()
reportMicRecoveryAfterReload()
captureLanding()
syncTheme()
void startScreens()
