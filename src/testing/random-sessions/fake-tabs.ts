import { vi } from 'vitest'
import { browser, type FakeWindow } from './fake-browser'

// How the windows of one device hear of each other: locks that end with their window, and messages.

interface Lock {
  name: string
  mode: LockMode
  window: FakeWindow
}

let held: Lock[] = []
let waiting: (Lock & { grant: () => void })[] = []

const isInTheWay = (one: Lock, other: Lock) =>
  one.name === other.name &&
  one.window.device === other.window.device &&
  (one.mode === 'exclusive' || other.mode === 'exclusive')

function grantWhatIsFree() {
  held = held.filter(({ window }) => !window.isClosed)
  waiting = waiting.filter(({ window }) => !window.isClosed)
  for (const [index, next] of waiting.entries()) {
    if ([...held, ...waiting.slice(0, index)].some((lock) => isInTheWay(lock, next))) continue
    held.push(next)
    next.grant()
  }
  waiting = waiting.filter((lock) => !held.includes(lock))
}

type Request<Result> = [options: { mode: LockMode }, act: () => Result] | [act: () => Result]

async function request<Result>(name: string, ...wish: Request<Result>) {
  const [{ mode }, act] = wish.length === 1 ? [{ mode: 'exclusive' } as const, wish[0]] : wish
  const lock = await new Promise<Lock>((resolve) => {
    const wanted = { name, mode, window: browser.window, grant: () => resolve(wanted) }
    waiting.push(wanted)
    grantWhatIsFree()
  })
  try {
    return await act()
  } finally {
    held = held.filter((each) => each !== lock)
    grantWhatIsFree()
  }
}

Object.assign(navigator, {
  locks: {
    request,
    query: () =>
      Promise.resolve({ held: held.filter(({ window }) => window.device === browser.window.device) }),
  },
})

export function closeWindow(window: FakeWindow) {
  window.isClosed = true
  grantWhatIsFree()
}

const channels = new Set<FakeChannel>()

class FakeChannel extends EventTarget {
  window = browser.window
  constructor(readonly name: string) {
    super()
    channels.add(this)
  }
  postMessage(data: unknown) {
    for (const other of channels) {
      if (other === this || other.name !== this.name || other.window.device !== this.window.device) continue
      other.window.after(1, () => {
        if (channels.has(other)) other.dispatchEvent(new MessageEvent('message', { data }))
      })
    }
  }
  close() {
    channels.delete(this)
  }
}
vi.stubGlobal('BroadcastChannel', FakeChannel)
