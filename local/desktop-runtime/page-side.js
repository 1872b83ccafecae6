// Plain JavaScript, because its text runs in the page: before the bridge script, which it receives as a function, and
// before the page's own code. What it gives that script is the platform's `electron` module as pages know it.
export function preparePage(runBridgeScript, process) {
  if (window !== window.top) return
  const toShell = window.toDesktopShell
  const listeners = []

  const on = (channel, listener) => listeners.push({ channel, listener }) && ipcRenderer
  const removeListener = (channel, listener) => {
    const index = listeners.findLastIndex((it) => it.channel === channel && it.listener === listener)
    if (index >= 0) listeners.splice(index, 1)
    return ipcRenderer
  }
  const removeAllListeners = (channel) => {
    const kept = listeners.filter((it) => channel !== undefined && it.channel !== channel)
    listeners.splice(0, listeners.length, ...kept)
    return ipcRenderer
  }
  const once = (channel, listener) => {
    const heard = (...values) => {
      removeListener(channel, heard)
      listener(...values)
    }
    return on(channel, heard)
  }
  const ipcRenderer = {
    on,
    once,
    addListener: on,
    off: removeListener,
    removeListener,
    removeAllListeners,
    send: (channel, ...values) => void toShell('send', channel, values),
    invoke: (channel, ...values) => toShell('invoke', channel, values),
  }
  const contextBridge = {
    exposeInMainWorld: (name, value) =>
      Object.defineProperty(window, name, { value, enumerable: true, configurable: false, writable: false }),
  }
  Object.defineProperty(window, 'fromDesktopShell', {
    value: (channel, values) => {
      for (const it of listeners.filter((it) => it.channel === channel)) it.listener({}, ...values)
    },
  })

  // One window has the focus, or none. The browser alone would say that each page has it.
  let hasFocus = false
  document.hasFocus = () => hasFocus
  window.addEventListener('focus', ({ isTrusted }) => (hasFocus ||= !isTrusted))
  window.addEventListener('blur', ({ isTrusted }) => (hasFocus &&= isTrusted))
  void toShell('has-focus', '', []).then((isFocused) => (hasFocus ||= isFocused))

  // The shell decides on new windows, and a click gives a window the focus.
  const openWindow = (url) => void toShell('open-window', new URL(url, location.href).href, [])
  window.open = (url = 'about:blank') => {
    openWindow(url)
    return null
  }
  window.addEventListener('click', (event) => {
    const link = event.target instanceof Element && event.target.closest('a[href]')
    const isForNewWindow =
      link && (link.target === '_blank' || event.ctrlKey || event.metaKey || event.shiftKey)
    if (!isForNewWindow || event.defaultPrevented || link.hasAttribute('download')) return
    event.preventDefault()
    openWindow(link.href)
  })
  window.addEventListener('pointerdown', () => void toShell('pressed', '', []), true)

  const modules = { electron: { contextBridge, ipcRenderer } }
  const module = { exports: {} }
  runBridgeScript(module, module.exports, (name) => modules[name], { ...process, env: {} })
}
