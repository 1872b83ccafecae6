import type { DesktopBridge } from '@desktop/bridge'

/**
 * For tests: the shell of the desktop application, as its pages find it. Keeps what a page tells it, says what the
 * test wants, and answers what it is given.
 */
export function fakeShell(answers: Partial<DesktopBridge> = {}) {
  const told: unknown[][] = []
  const listeners = new Set<[event: string, listener: (value: unknown) => void]>()

  const subscribe = (event: string) => (listener: (value: unknown) => void) => {
    const entry: [string, typeof listener] = [event, listener]
    listeners.add(entry)
    return () => void listeners.delete(entry)
  }
  const bridge = new Proxy(answers, {
    get: (_, name: keyof DesktopBridge) => {
      if (name.startsWith('on')) return subscribe(name)
      return (...values: unknown[]) => {
        told.push([name, ...values])
        const answer: unknown = answers[name]
        return typeof answer === 'function' ? answer(...values) : undefined
      }
    },
  })
  Object.assign(window, { desktopBridge: bridge })

  return {
    told,
    say: (event: keyof DesktopBridge, value?: unknown) => {
      for (const [heard, listener] of listeners) if (heard === event) listener(value)
    },
  }
}
