import { type BrowserWindow, clipboard, dialog, globalShortcut } from 'electron'
import { getAuthState, subscribeToAuthState } from '../account/auth-state'
import { createDictateController } from '../dictation/dictate-controller'
import { createKeyboardHook } from '../dictation/keyboard-hook'
import { isSessionIdle } from '../session/session-state'
import { getSettings, updateDictateSettings } from '../settings/settings-store'
import { hideDictateWindow, showDictateWindow } from '../windows/dictate-window'
import { permissions } from './services'

/** Dictation into other applications, with the window whose page hears it. */
export function joinDictation(dictateWindow: BrowserWindow) {
  const dictation = createDictateController({
    platform: process.platform,
    getDictateWindow: () => dictateWindow,
    showDictateWindow,
    hideDictateWindow,
    keyboard: createKeyboardHook(),
    globalShortcut,
    clipboard,
    dialog,
    isAccessibilityGranted: permissions.isAccessibilityGranted,
    isSignedIn: getAuthState,
    isSessionIdle,
    readSettings: () => getSettings().dictate,
    updateSettings: updateDictateSettings,
  })
  // Hands-free, it would go on hearing the room, and whoever signs in next.
  subscribeToAuthState((isSignedIn) => isSignedIn || dictation.finishLatched())
  return dictation
}
