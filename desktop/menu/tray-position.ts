import type { SystemPreferences } from 'electron'

const TRAY_POSITION_KEY = 'NSStatusItem Preferred Position Item-0'
const TRAY_SEEDED_POSITION_KEY = 'TraySeededPosition'
const TRAY_POSITION_FROM_RIGHT = 230

/**
 * macOS puts a new item leftmost, where the camera may hide it, unless it finds a place that the item had before.
 * Written once, so that the item stays where the clinician moves it.
 */
export function seedTrayPosition(defaults: Pick<SystemPreferences, 'getUserDefault' | 'setUserDefault'>) {
  if (defaults.getUserDefault(TRAY_SEEDED_POSITION_KEY, 'double') === TRAY_POSITION_FROM_RIGHT) return
  defaults.setUserDefault(TRAY_POSITION_KEY, 'double', TRAY_POSITION_FROM_RIGHT)
  defaults.setUserDefault(TRAY_SEEDED_POSITION_KEY, 'double', TRAY_POSITION_FROM_RIGHT)
}
