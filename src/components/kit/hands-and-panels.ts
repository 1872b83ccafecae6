import { clickMovedButtons } from '@/utils/focus-and-presses/moved-buttons'
import { keepMeasuresToPanels } from './overlays/panel-measures'

// For all pages. It comes with the signed-in screens and the overlays, because guests wait for the first download.
clickMovedButtons()
keepMeasuresToPanels()
