import { useSyncExternalStore } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'

// One start at a time: a double click, the desktop shell and the browser extension may all ask for one.

const SESSION_START_PENDING_TIMEOUT_MS = 30_000

let isPending = false
let latestStart = 0
const listeners = new Set<() => void>()

function setPending(value: boolean) {
  isPending = value
  desktopBridge()?.sessionStartPending(value)
  for (const listener of listeners) listener()
}

/** Runs a start with the flag raised. A start that hangs keeps nobody else waiting for ever. */
export async function withSessionStartPending<Result>(start: () => Promise<Result>): Promise<Result> {
  latestStart += 1
  const thisStart = latestStart
  const lower = () => {
    if (thisStart === latestStart) setPending(false)
  }
  setPending(true)
  const timer = setTimeout(lower, SESSION_START_PENDING_TIMEOUT_MS)
  try {
    return await start()
  } finally {
    clearTimeout(timer)
    lower()
  }
}

export const isSessionStartPending = () => isPending

const subscribe = (listener: () => void) => {
  listeners.add(listener)
  return () => listeners.delete(listener)
}

export const useSessionStartPending = () => useSyncExternalStore(subscribe, isSessionStartPending)
