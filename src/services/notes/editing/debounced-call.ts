/** Calls once things rest for `restMs`, and every `mostMs` while they do not. */
export function createDebouncedCall(
  call: () => void,
  { restMs, mostMs }: { restMs: number; mostMs: number },
) {
  let rest: ReturnType<typeof setTimeout> | undefined
  let most: ReturnType<typeof setTimeout> | undefined

  function cancel() {
    clearTimeout(rest)
    clearTimeout(most)
    rest = undefined
    most = undefined
  }

  function flush() {
    if (rest === undefined) return
    cancel()
    call()
  }

  return {
    cancel,
    /** Calls now, if a call was waiting. */
    flush,
    schedule() {
      clearTimeout(rest)
      rest = setTimeout(flush, restMs)
      most ??= setTimeout(flush, mostMs)
    },
  }
}
