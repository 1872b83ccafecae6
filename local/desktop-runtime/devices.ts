// Small parts of the machine: key presses, power, permissions, links to other programs.
import { EventEmitter } from 'node:events'
import type {
  DesktopCapturer,
  GlobalShortcut,
  PowerMonitor as RealPowerMonitor,
  PowerSaveBlocker,
  Shell,
  SystemPreferences as RealSystemPreferences,
} from 'electron'
import { addControls, report } from './controls.ts'
import { shortcuts } from './shortcuts.ts'
import { system } from './system.ts'
import type { StandsFor } from './stands-for.ts'

export const globalShortcut = {
  // A combination that is taken keeps its first action: a second call returns false and changes
  // nothing. The map is shared with the simulated keyboard, which looks up the single held key by
  // name and runs what it finds here.
  register: (keys: string, act: () => void) => {
    if (shortcuts.has(keys)) return false
    shortcuts.set(keys, act)
    return true
  },
  unregister: (keys: string) => void shortcuts.delete(keys),
  unregisterAll: () => shortcuts.clear(),
  isRegistered: (keys: string) => shortcuts.has(keys),
} satisfies StandsFor<GlobalShortcut>

class PowerMonitor extends EventEmitter implements StandsFor<RealPowerMonitor> {
  getSystemIdleTime = () => 0
  isOnBatteryPower = () => false
}

export const powerMonitor = new PowerMonitor()

export const powerSaveBlocker = {
  start: () => 1,
  stop: () => true,
  isStarted: () => false,
} satisfies PowerSaveBlocker

class SystemPreferences extends EventEmitter implements StandsFor<RealSystemPreferences> {
  getMediaAccessStatus = () => system.microphone
  /**
   * Only an undecided state turns into a grant, and it is written back, so getMediaAccessStatus
   * says 'granted' from then on. Any other state stays, and gives true only if it was 'granted'
   * already.
   */
  askForMediaAccess = async () => {
    if (system.microphone === 'not-determined') system.microphone = 'granted'
    return system.microphone === 'granted'
  }
  isTrustedAccessibilityClient = () => system.isAccessibilityGranted
  /**
   * A stored false or 0 counts as set, because only null and undefined fall through to the neutral
   * value for the type.
   */
  getUserDefault = (name: string, type: string) =>
    system.userDefaults[name] ?? (type === 'string' ? '' : type === 'boolean' ? false : 0)
  setUserDefault = (name: string, _type: string, value: unknown) => void (system.userDefaults[name] = value)
  /**
   * Values that are set already win, because they are spread last: defaults { a: 1, b: 2 } over a
   * stored { a: 5 } leave { a: 5, b: 2 }.
   */
  registerDefaults = (defaults: Record<string, unknown>) =>
    void (system.userDefaults = { ...defaults, ...system.userDefaults })
  removeUserDefault = (name: string) => {
    delete system.userDefaults[name]
  }
}

export const systemPreferences = new SystemPreferences()

export const shell = {
  // Nothing is opened, only recorded. This one also reports to the launching process, while a path
  // leaves just its entry in the list.
  openExternal: async (address: string) => {
    system.openedAddresses.push(address)
    report('address-opened', address)
  },
  openPath: async (path: string) => {
    system.openedAddresses.push(path)
    return ''
  },
  showItemInFolder: (path: string) => void system.openedAddresses.push(path),
  beep: () => {},
} satisfies StandsFor<Shell>

export const desktopCapturer = {
  getSources: async () => [{ id: 'screen:1:0', name: 'Entire screen', display_id: '1' }],
} satisfies StandsFor<DesktopCapturer>

// The event carries a preventDefault that does nothing, so a listener that calls it does not fail.
addControls('power', { tell: (event: string) => powerMonitor.emit(event, { preventDefault: () => {} }) })
