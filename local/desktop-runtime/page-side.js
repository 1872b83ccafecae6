// Plain JavaScript, because its text runs in the page: before the bridge script, which it receives as a function, and
// before the page's own code. What it gives that script is the platform's `electron` module as pages know it.
export function preparePage(runBridgeScript, { process, takesFirstClick }) {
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

  // The shell decides on new windows.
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

  // A click gives a window the focus. On a Mac that may be all it does.
  let isSwallowed = false
  const takeClick = (event) => {
    if (event.type === 'pointerdown') {
      isSwallowed = !hasFocus && !takesFirstClick
      void toShell('pressed', '', [])
    }
    if (!isSwallowed) return
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  for (const type of ['pointerdown', 'mousedown', 'pointerup', 'mouseup', 'click'])
    window.addEventListener(type, takeClick, true)

  // The shell decides, too, what a page may use. The sound of the computer comes with the picture of a screen.
  const refuse = () => {
    throw new DOMException('Permission denied', 'NotAllowedError')
  }
  const captureScreen = () => {
    const context = new AudioContext()
    const sound = new MediaStreamAudioDestinationNode(context)
    const gain = new GainNode(context, { gain: 0 })
    const patient = new OscillatorNode(context, { frequency: 1_700 })
    patient.connect(gain).connect(sound)
    patient.start()
    setInterval(async () => {
      gain.gain.value = (await toShell('is-sound-on', '', [])) ? 0.25 : 0
    }, 100)
    const picture = document.createElement('canvas').captureStream()
    return new MediaStream([...picture.getTracks(), ...sound.stream.getTracks()])
  }
  const devices = navigator.mediaDevices // only where a page is safe
  if (devices) {
    const open = devices.getUserMedia.bind(devices)
    devices.getUserMedia = async (wanted) =>
      (await toShell('may-use', 'media', [])) ? open(wanted) : refuse()
    devices.getDisplayMedia = async () =>
      (await toShell('may-capture', '', [])) ? captureScreen() : refuse()
  }

  const modules = { electron: { contextBridge, ipcRenderer } }
  const module = { exports: {} }
  runBridgeScript(module, module.exports, (name) => modules[name], process)
}
