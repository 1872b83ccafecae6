import type { BrowserWindow, GlobalShortcut, WebContents } from 'electron'
import type { Send } from '../bridge/send-to-page'
import type { DictationSource } from '../shared/analytics-source'
import type { DictateBlockedReason, DictateSettings, DictateStatus } from '../shared/bridge-records'
import { createDictateHotkeyListener } from './dictate-hotkey'
import { pasteDictation, type PasteDeps } from './dictate-paste'

/** macOS does not tell when the permission is given or taken away. */
const ACCESSIBILITY_POLL_MS = 5_000
const CANCEL_ACCELERATOR = 'Escape'

/** The invisible window whose page hears and transcribes. */
export interface DictateWindow extends Pick<BrowserWindow, 'isDestroyed'> {
  webContents: Pick<WebContents, 'id' | 'isCrashed' | 'isLoading' | 'reload'> & { send: Send }
}

export interface DictateControllerDeps<Window extends DictateWindow = DictateWindow> extends Omit<
  PasteDeps,
  'hotkeyReleased'
> {
  getDictateWindow(): Window | null
  showDictateWindow(window: Window): void
  hideDictateWindow(window: Window): void
  globalShortcut: Pick<GlobalShortcut, 'register' | 'unregister'>
  isAccessibilityGranted(): boolean
  isSignedIn(): boolean
  /** No session is starting, recording or paused. */
  isSessionIdle(): boolean
  readSettings(): DictateSettings
  /** Answers what is stored then. */
  updateSettings(patch: Partial<DictateSettings>): DictateSettings
}

export type DictateController = ReturnType<typeof createDictateController>

/**
 * Decides whether a dictation may start, has the dictation page carry it out and pastes its text. One dictation at a
 * time: it is in flight until the page hands over a text or closes it.
 */
export function createDictateController<Window extends DictateWindow>(deps: DictateControllerDeps<Window>) {
  // The keys of the whole computer pass here, so they read no file.
  let settings = deps.readSettings()
  let accessibilityGranted = deps.isAccessibilityGranted()
  let isListening = false
  /** Nobody hears the keyboard here. Tried again with every look at the permission. */
  let isKeyboardDeaf = false
  let isInFlight = false
  let isEscapeClaimed = false
  let isUpdateRequired = false
  let poll: NodeJS.Timeout | undefined

  const listener = createDictateHotkeyListener({
    keyboard: deps.keyboard,
    getHotkey: () => settings.hotkey,
    onHoldStart,
    onHoldEnd() {
      releaseEscape()
      send('dictate:capture-stop')
    },
    onAbort(reason) {
      releaseEscape()
      send('dictate:capture-abort', { reason })
      close()
    },
    onLatch: () => send('dictate:latched', settings.hotkey),
    isEscapeClaimed: () => isEscapeClaimed,
  })

  function dictateWindow() {
    const window = deps.getDictateWindow()
    return window && !window.isDestroyed() ? window : null
  }

  const send: Send = (channel, ...value) => dictateWindow()?.webContents.send(channel, ...value)

  function onHoldStart(source: DictationSource): boolean {
    const window = dictateWindow()
    if (window?.webContents.isCrashed()) {
      // A window that keeps crashing is no longer reloaded by itself. The next press finds this one ready.
      window.webContents.reload()
      return false
    }
    if (isInFlight || !window || window.webContents.isLoading()) return false
    isInFlight = true
    deps.showDictateWindow(window)
    const blockedReason = findBlockedReason()
    if (blockedReason) {
      send('dictate:blocked', blockedReason)
      return false
    }
    send('dictate:capture-start', { language: settings.language, source })
    claimEscape()
    return true
  }

  function findBlockedReason(): DictateBlockedReason | null {
    if (isUpdateRequired) return 'updateRequired'
    if (!deps.isSignedIn()) return 'signedOut'
    if (!deps.isSessionIdle()) return 'sessionActive'
    return isKeyboardDeaf ? 'noKeyboard' : null
  }

  /** So that the key does nothing in the application in front. */
  function claimEscape() {
    isEscapeClaimed = deps.globalShortcut.register(CANCEL_ACCELERATOR, listener.cancel)
  }

  function releaseEscape() {
    if (isEscapeClaimed) deps.globalShortcut.unregister(CANCEL_ACCELERATOR)
    isEscapeClaimed = false
  }

  function close() {
    isInFlight = false
    const window = dictateWindow()
    if (window) deps.hideDictateWindow(window)
  }

  function syncListener() {
    const shouldListen = settings.enabled && accessibilityGranted
    if (shouldListen === isListening) return
    if (shouldListen) {
      isListening = startListening()
      return
    }
    isListening = false
    listener.stop()
    close()
  }

  function startListening(): boolean {
    try {
      listener.start()
      isKeyboardDeaf = false
    } catch (problem) {
      if (!isKeyboardDeaf) console.warn('[dictate] the keyboard cannot be heard:', problem)
      isKeyboardDeaf = true
    }
    return !isKeyboardDeaf
  }

  function recheckAccessibility() {
    accessibilityGranted = deps.isAccessibilityGranted()
    syncListener()
  }

  return {
    start() {
      syncListener()
      poll ??= setInterval(recheckAccessibility, ACCESSIBILITY_POLL_MS)
    },

    stop() {
      clearInterval(poll)
      poll = undefined
      isListening = false
      listener.stop()
    },

    getStatus(): DictateStatus {
      recheckAccessibility()
      return { ...settings, accessibilityGranted, keyboardAvailable: !isKeyboardDeaf }
    },

    updateSettings(patch: Partial<DictateSettings>) {
      settings = deps.updateSettings(patch)
      syncListener()
      return settings
    },

    requestAccessibilityRecheck: recheckAccessibility,

    /** No other page has a text to paste. */
    isDictatePage: ({ id }: { id: number }) => dictateWindow()?.webContents.id === id,

    /** Whether the clipboard has the text. */
    paste(text: string): Promise<boolean> {
      close()
      return pasteDictation(text, { ...deps, hotkeyReleased: listener.released })
    },

    finishLatched: listener.finishLatched,

    toggleHandsFree(source: DictationSource): 'started' | 'stopped' | 'busy' | 'unavailable' {
      if (!isListening && !isKeyboardDeaf) return 'unavailable'
      const result = listener.toggleHandsFree(source)
      const window = dictateWindow()
      if (result === 'busy' && isInFlight && window) deps.showDictateWindow(window)
      return result
    },

    setUpdateRequired(isRequired: boolean) {
      isUpdateRequired = isRequired
    },

    close,
  }
}
