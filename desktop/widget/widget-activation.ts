import type { App, BrowserWindow } from 'electron'

interface RedirectOptions {
  app: Pick<App, 'on' | 'off'>
  widget: BrowserWindow
  isWidgetInteractive: () => boolean
  showMainWindow: () => void
}

/**
 * Whoever comes to the application through the Dock or the application switcher wants its main window, but macOS may
 * give the focus to the widget. A click on the widget itself leaves the focus there.
 */
export function redirectWidgetActivation({
  app,
  widget,
  isWidgetInteractive,
  showMainWindow,
}: RedirectOptions) {
  let hasJustBecomeActive = false
  const becomeActive = () => void (hasJustBecomeActive = true)
  const resignActive = () => void (hasJustBecomeActive = false)
  const followFocus = (_event: unknown, window: BrowserWindow) => {
    const isAnswerToActivation = hasJustBecomeActive
    hasJustBecomeActive = false
    if (window === widget && isAnswerToActivation && !isWidgetInteractive()) showMainWindow()
  }

  app.on('did-become-active', becomeActive)
  app.on('did-resign-active', resignActive)
  app.on('browser-window-focus', followFocus)
  return () => {
    app.off('did-become-active', becomeActive)
    app.off('did-resign-active', resignActive)
    app.off('browser-window-focus', followFocus)
  }
}
