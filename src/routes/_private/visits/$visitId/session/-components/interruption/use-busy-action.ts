import { useState } from 'react'

/** Runs one action at a time; a second press waits for nothing and does nothing. */
export function useBusyAction(action: () => Promise<void>) {
  const [isBusy, setBusy] = useState(false)
  async function run() {
    if (isBusy) return
    setBusy(true)
    try {
      await action()
    } finally {
      setBusy(false)
    }
  }
  return { run: () => void run(), isBusy }
}
