import { create } from 'zustand'
import { desktopBridge } from '@/config/environment/desktop-bridge'

// One start at a time: a double click, the desktop shell and the browser extension may all ask for one.

const SESSION_START_PENDING_TIMEOUT_MS = 30_000

const useStarts = create(() => ({ isPending: false }))
let latestStart = 0

function setPending(isPending: boolean) {
  desktopBridge()?.sessionStartPending(isPending)
  useStarts.setState({ isPending })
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

export const isSessionStartPending = () => useStarts.getState().isPending
export const useSessionStartPending = () => useStarts(({ isPending }) => isPending)
