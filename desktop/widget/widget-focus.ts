import type { BrowserWindow } from 'electron'
import { PLATFORM } from '../constants/platform'

type Widget = Pick<BrowserWindow, 'isDestroyed' | 'isFocused' | 'blur'> & {
  on(event: 'focus' | 'blur', listener: () => void): unknown
}

interface FocusReleaseOptions {
  /** Brings back the application that was in front before. False when it could not. */
  activatePrevious: () => Promise<boolean>
  platform?: string
}

/** Gives the focus back to the application that a dictated text is for. */
export function createWidgetFocusRelease(
  widget: Widget,
  { activatePrevious, platform = process.platform }: FocusReleaseOptions,
): () => Promise<void> {
  // A click that also brings the application to the front may focus the widget without `isFocused` saying so.
  let hasFocus = false
  widget.on('focus', () => void (hasFocus = true))
  widget.on('blur', () => void (hasFocus = false))

  return async () => {
    if (widget.isDestroyed() || !(hasFocus || widget.isFocused())) return
    if (platform === PLATFORM.MAC && (await activatePrevious())) return
    if (!widget.isDestroyed()) widget.blur()
  }
}
