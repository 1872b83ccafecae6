import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { ATTRIBUTION_KEYS } from '@/utils/sanitize-route'
import { env } from '../environment/env'

declare global {
  interface Window {
    /** The tag manager's queue. The entry page makes it first of all. */
    dataLayer?: unknown[]
  }
}

const TAG_MANAGER_URL = 'https://www.googletagmanager.com'

export const isTagManagerEnabled = Boolean(env.GTM_CONTAINER_ID) && !IS_DESKTOP_APP

/** It reads the page's address by itself, with any token, code or searched name in it: only campaigns may stand there. */
export const mayTagManagerRead = (search: URLSearchParams) =>
  [...search.keys()].every((key) => key === 'ref' || ATTRIBUTION_KEYS.some((campaign) => campaign === key))

export const isTagManagerHere = () => document.querySelector(`script[src^="${TAG_MANAGER_URL}"]`) !== null

export function loadTagManager(containerId: string) {
  window.dataLayer ??= []
  window.dataLayer.push({ 'gtm.start': Date.now(), event: 'gtm.js' })
  const script = document.createElement('script')
  script.async = true
  script.src = `${TAG_MANAGER_URL}/gtm.js?id=${encodeURIComponent(containerId)}`
  document.head.prepend(script)
}

export function loadTagManagerFallback(containerId: string) {
  const frame = document.createElement('iframe')
  frame.src = `${TAG_MANAGER_URL}/ns.html?id=${encodeURIComponent(containerId)}`
  frame.height = '0'
  frame.width = '0'
  frame.style.cssText = 'display: none; visibility: hidden'
  const fallback = document.createElement('noscript')
  fallback.append(frame)
  document.body.prepend(fallback)
}
