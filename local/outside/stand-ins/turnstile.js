// Stands in for the captcha. The site key says what happens: pass, fail, ask, expire, timeout, unsupported, never,
// refused (a token that the account service does not accept).
{
  const ANSWER_MS = 150
  const EXPIRY_MS = 2_000
  const widgets = new Map()
  let lastId = 0

  const tokenOf = (siteKey) =>
    `${siteKey === 'refused' ? 'refused' : 'local-turnstile'}-${crypto.randomUUID()}`

  const ask = (widget, pass) => {
    widget.options['before-interactive-callback']?.()
    const label = document.createElement('label')
    const box = document.createElement('input')
    box.type = 'checkbox'
    box.addEventListener('change', () => {
      widget.options['after-interactive-callback']?.()
      pass()
    })
    label.append(box, ' Verify you are human')
    widget.container.replaceChildren(label)
  }

  const run = (widget) => {
    const { options } = widget
    const pass = () => options.callback?.(tokenOf(options.sitekey))
    const behaviours = {
      pass,
      refused: pass,
      fail: () => options['error-callback']?.('300010'),
      ask: () => ask(widget, pass),
      expire: () => {
        pass()
        widget.timer = setTimeout(() => options['expired-callback']?.(), EXPIRY_MS)
      },
      timeout: () => options['timeout-callback']?.(),
      unsupported: () => options['unsupported-callback']?.(),
      never: () => {},
    }
    clearTimeout(widget.timer)
    widget.timer = setTimeout(() => (behaviours[options.sitekey] ?? pass)(), ANSWER_MS)
  }

  const find = (target) => widgets.get(target) ?? [...widgets.values()].at(-1)

  globalThis.turnstile = {
    ready: (callback) => callback(),
    render: (target, options) => {
      const container = typeof target === 'string' ? document.querySelector(target) : target
      const id = `local-${++lastId}`
      const widget = { id, container, options }
      widgets.set(id, widget)
      run(widget)
      return id
    },
    execute: () => {},
    reset: (id) => {
      const widget = find(id)
      widget?.container.replaceChildren()
      if (widget) run(widget)
    },
    remove: (id) => {
      const widget = find(id)
      clearTimeout(widget?.timer)
      widget?.container.replaceChildren()
      widgets.delete(widget?.id)
    },
    getResponse: () => undefined,
    isExpired: () => false,
  }

  const onLoad = new URL(document.currentScript.src).searchParams.get('onload')
  if (onLoad) globalThis[onLoad]?.()
}
