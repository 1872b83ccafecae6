import { createShellPages } from './shell-pages'

let latestId = 0

/** A window that notes what its page hears. */
export function openWindow() {
  latestId += 1
  const id = latestId
  const heard: unknown[][] = []
  const onLoaded: (() => void)[] = []
  let isLoading = false
  let isClosed = false
  return {
    heard,
    close: () => void (isClosed = true),
    startLoading: () => void (isLoading = true),
    finishLoading() {
      isLoading = false
      for (const listener of onLoaded.splice(0)) listener()
    },
    isDestroyed: () => isClosed,
    webContents: {
      id,
      isDestroyed: () => isClosed,
      isCrashed: () => false,
      isLoadingMainFrame: () => isLoading,
      reload: () => {},
      once: (_event: 'did-finish-load', listener: () => void) => onLoaded.push(listener),
      send: (...message: unknown[]) => void heard.push(message),
    },
  }
}

export type TestWindow = ReturnType<typeof openWindow>

/** The main window, the widget and the cards, as the shell reaches them. `log` tells what the main window does. */
export function openWindows() {
  const log: string[] = []
  const [widget, toast] = [openWindow(), openWindow()]
  const windows: { main: TestWindow | null } = { main: openWindow() }
  const pages = createShellPages({
    getMainWindow: () => windows.main,
    showMainWindow() {
      log.push(windows.main ? 'shown' : 'made')
      if (windows.main) return
      windows.main = openWindow()
      windows.main.startLoading()
    },
    focusMainWindow: () => void log.push('focused'),
    widgetWindow: widget,
    getAllWindows: () => [windows.main, widget, toast].filter((window) => window !== null),
    takeFocus: () => void log.push('focus taken'),
  })
  return { windows, widget, toast, pages, log }
}
