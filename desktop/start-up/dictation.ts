import { type BrowserWindow, clipboard, globalShortcut } from 'electron'
import { getAuthState, subscribeToAuthState } from '../account/auth-state'
import { createDictateController } from '../dictation/dictate-controller'
import { createKeyboardHook } from '../dictation/keyboard-hook'
import { isSessionIdle, registerDictation } from '../session/session-state'
import { getSettings, updateDictateSettings } from '../settings/settings-store'
import { hideDictateWindow, showDictateWindow } from '../windows/dictate-window'
import { permissions, questions } from './services'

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
    ask: questions.ask,
    isAccessibilityGranted: permissions.isAccessibilityGranted,
    isSignedIn: getAuthState,
    isSessionIdle,
    readSettings: () => getSettings().dictate,
    updateSettings: updateDictateSettings,
  })
  registerDictation(dictation.isPending)
  dictateWindow.webContents.on('render-process-gone', dictation.onPageGone)
  // Hands-free, it would go on hearing the room, and whoever signs in next.
  subscribeToAuthState((isSignedIn) => isSignedIn || dictation.finishLatched())
  return dictation
}
