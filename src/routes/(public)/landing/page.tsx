import { useEffect } from 'react'

/** An old address of the start page. */
export function LandingPage() {
  useEffect(() => window.location.replace('/'), [])
  return null
}
