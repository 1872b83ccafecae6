// The machine as the application finds it: what a journey reads and changes in place of a person at the desk.
import type { Display, MessageBoxSyncOptions, Point, SaveDialogOptions } from 'electron'
import { readOptions } from './options.ts'

type ScreenArea = Pick<Display, 'id' | 'bounds' | 'workArea' | 'scaleFactor'>

export type SystemState = {
  clipboard: string
  /** Another program has the clipboard, and nobody else can write to it. */
  isClipboardHeld: boolean
  /** The first is the primary one. */
  displays: [ScreenArea, ...ScreenArea[]]
  pointer: Point
  isDark: boolean
  /** Microphone and accessibility, as the person granted them. */
  microphone: 'not-determined' | 'granted' | 'denied'
  isAccessibilityGranted: boolean
  /** The buttons chosen in the next message boxes, by their text. */
  buttons: string[]
  /** Where the next save dialog saves; null dismisses it, nothing takes what it proposes. */
  savePath?: string | null
  /** Dialogs that were shown, oldest first. */
  dialogs: (MessageBoxSyncOptions | SaveDialogOptions)[]
  /** Addresses handed to the person's own browser or programs. */
  openedAddresses: string[]
  /** People can switch it off in the system's own list. */
  loginItem: { openAtLogin: boolean; path: string; enabled: boolean }
  isDockVisible: boolean
  userDefaults: Record<string, unknown>
}

const MENU_BAR_HEIGHT = 25

export const display = (id: number, x: number, y: number, width: number, height: number): ScreenArea => ({
  id,
  scaleFactor: 1,
  bounds: { x, y, width, height },
  workArea: { x, y: y + MENU_BAR_HEIGHT, width, height: height - MENU_BAR_HEIGHT },
})

export const system: SystemState = {
  clipboard: '',
  isClipboardHeld: false,
  displays: [display(1, 0, 0, 1440, 900)],
  pointer: { x: 0, y: 0 },
  isDark: false,
  microphone: 'granted',
  isAccessibilityGranted: true,
  buttons: [],
  dialogs: [],
  openedAddresses: [],
  loginItem: { openAtLogin: false, path: process.execPath, enabled: true },
  isDockVisible: true,
  userDefaults: {},
  ...readOptions().system,
}
