// Installs what journeys and component tests run in, unless it is there already.
import { findOrInstallChromium, installPageBrowser } from './chromium.ts'

findOrInstallChromium()
installPageBrowser()
