import type { Send } from '../bridge/send-to-page'
import type { DictationSource } from '../shared/analytics-source'
import type { DictateBlockedReason, DictateSettings, DictateStatus } from '../shared/bridge-records'
import { createDictateHotkeyListener } from './dictate-hotkey'
import { pasteDictation } from './dictate-paste'
import type { KeyboardHook } from './keyboard-hook'

/** macOS does not tell when the permission is given or taken away. */
const ACCESSIBILITY_POLL_MS = 5_000
const CANCEL_ACCELERATOR = 'Escape'

/** The invisible window whose page hears and transcribes. */
export interface DictateWindow {
  isDestroyed(): boolean
  webContents: { id: number; isCrashed(): boolean; isLoading(): boolean; reload(): void; send: Send }
}

export interface DictateControllerDeps<Window extends DictateWindow = DictateWindow> {
  platform: string
  getDictateWindow(): Window | null
  showDictateWindow(window: Window): void
  hideDictateWindow(window: Window): void
  /** Null where the application was built without it: there is no dictation then. */
  keyboard: KeyboardHook | null
  globalShortcut: { register(key: string, run: () => void): boolean; unregister(key: string): void }
  clipboard: { writeText(text: string): void }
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
  const { keyboard } = deps
  // The keys of the whole computer pass here, so they read no file.
  let settings = deps.readSettings()
  let accessibilityGranted = deps.isAccessibilityGranted()
  let isListening = false
  let isInFlight = false
  let isEscapeClaimed = false
  let isUpdateRequired = false
  let poll: NodeJS.Timeout | undefined

  const listener = createDictateHotkeyListener({
    keyboard: keyboard ?? { listen: () => () => {}, press: () => {} },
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
      // It was left alone after several crashes. The next press finds it ready.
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
    return deps.isSessionIdle() ? null : 'sessionActive'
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
    const shouldListen = keyboard !== null && settings.enabled && accessibilityGranted
    if (shouldListen === isListening) return
    isListening = shouldListen
    if (shouldListen) {
      listener.start()
      return
    }
    listener.stop()
    close()
  }

  function recheckAccessibility() {
    const isGranted = deps.isAccessibilityGranted()
    if (isGranted === accessibilityGranted) return
    accessibilityGranted = isGranted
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
      return { ...settings, accessibilityGranted }
    },

    updateSettings(patch: Partial<DictateSettings>) {
      settings = deps.updateSettings(patch)
      syncListener()
      return settings
    },

    requestAccessibilityRecheck: recheckAccessibility,

    /** No other page has a text to paste. */
    isDictatePage: ({ id }: { id: number }) => dictateWindow()?.webContents.id === id,

    paste(text: string) {
      close()
      if (!keyboard) return
      void pasteDictation(text, {
        platform: deps.platform,
        keyboard,
        writeClipboard: (written) => deps.clipboard.writeText(written),
        hotkeyReleased: listener.released,
      })
    },

    finishLatched: listener.finishLatched,

    toggleHandsFree(source: DictationSource): 'started' | 'stopped' | 'busy' | 'unavailable' {
      if (!isListening) return 'unavailable'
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
