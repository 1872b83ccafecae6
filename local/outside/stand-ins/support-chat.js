// Stands in for the support messenger: takes its commands and shows a frame with a text box.
{
  const FRAME = 'intercom-messenger-frame'
  let frame

  const hide = () => {
    frame?.remove()
    frame = undefined
  }

  const show = (message = '') => {
    hide()
    frame = document.createElement('iframe')
    frame.name = FRAME
    frame.title = 'Support chat'
    frame.style.cssText =
      'position:fixed;right:16px;bottom:16px;width:340px;height:420px;z-index:99999;background:#fff'
    frame.addEventListener('load', () => {
      const { body } = frame.contentDocument
      const box = frame.contentDocument.createElement('textarea')
      box.setAttribute('aria-label', 'Message')
      box.value = message
      const close = frame.contentDocument.createElement('button')
      close.textContent = 'Close'
      close.addEventListener('click', hide)
      body.replaceChildren(box, close)
    })
    document.body.append(frame)
  }

  const commands = {
    boot: () => {},
    update: () => {},
    show: () => show(),
    showNewMessage: show,
    hide,
    shutdown: hide,
  }
  const waiting = globalThis.Intercom?.q ?? []
  globalThis.Intercom = (command, ...values) => commands[command]?.(...values)
  for (const call of waiting) globalThis.Intercom(...call)
}
