import { useEffect, useState } from 'react'

const REST_MS = 2_000

/** Whether somebody is writing into a field of the page. */
export function useIsTyping() {
  const [isTyping, setTyping] = useState(false)
  useEffect(() => {
    const listening = new AbortController()
    let rest: ReturnType<typeof setTimeout>
    function typed() {
      clearTimeout(rest)
      rest = setTimeout(() => setTyping(false), REST_MS)
      setTyping(true)
    }
    window.addEventListener('input', typed, { signal: listening.signal })
    return () => {
      clearTimeout(rest)
      listening.abort()
    }
  }, [])
  return isTyping
}
