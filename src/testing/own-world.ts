import { defaultScheduler, focusManager, notifyManager, onlineManager } from '@tanstack/react-query'
import { toast } from 'sonner'
import { afterAll, vi } from 'vitest'
import { z } from 'zod'

// A process for each file of tests would cost more than the tests, so they share a few. Each file begins here: with
// modules of its own, and without the timers, globals and settings of the one before.

declare global {
  var leaveLastFile: (() => void) | undefined
}

globalThis.leaveLastFile?.()

const readGlobal = (name: PropertyKey) => Reflect.getOwnPropertyDescriptor(globalThis, name)
const found = new Map(Reflect.ownKeys(globalThis).map((name) => [name, readGlobal(name)]))
const timers = new Set<NodeJS.Timeout & NodeJS.Immediate>()

for (const name of ['setTimeout', 'setInterval', 'setImmediate'] as const) {
  const start = new Proxy<(...about: never[]) => unknown>(globalThis[name], {
    apply(target, self, about) {
      const timer = Reflect.apply(target, self, about)
      timers.add(timer)
      return timer
    },
  })
  Object.assign(globalThis, { [name]: start })
}

// The next file calls it again, for the runner leaves out `afterAll` where it runs no test.
globalThis.leaveLastFile = leave
afterAll(leave)

function leave() {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.unstubAllEnvs()
  vi.resetModules()
  for (const timer of timers) {
    clearTimeout(timer)
    clearImmediate(timer)
  }
  for (const name of Reflect.ownKeys(globalThis)) {
    if (String(name).includes('vitest')) continue
    const before = found.get(name)
    if (!before) Reflect.deleteProperty(globalThis, name)
    else if (before.value !== readGlobal(name)?.value) Reflect.defineProperty(globalThis, name, before)
  }
  // Packages stay loaded, with what they were told.
  onlineManager.setOnline(true)
  focusManager.setFocused(undefined)
  notifyManager.setScheduler(defaultScheduler)
  toast.dismiss()
  z.config({ customError: undefined })
}
