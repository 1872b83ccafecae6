import { env } from '@/config/environment/env'
import { addScript } from '@/utils/drawing/add-script'

/** As much of the captcha service's script as this page uses. */
interface Turnstile {
  render(container: HTMLElement, options: TurnstileOptions): string
  remove(widgetId: string): void
}

interface TurnstileOptions {
  sitekey: string
  theme: 'light' | 'dark'
  callback: (token: string) => void
  'error-callback': () => boolean
  'expired-callback': () => void
  'timeout-callback': () => void
  'unsupported-callback': () => void
  'before-interactive-callback': () => void
}

declare global {
  interface Window {
    turnstile?: Turnstile
  }
}

let loading: Promise<Turnstile> | undefined

/** Loads the script once for the page; a failed download is tried again by the next widget. */
export function loadTurnstile(): Promise<Turnstile> {
  loading ??= new Promise<Turnstile>((resolve, reject) => {
    const fail = () => {
      loading = undefined
      reject(new Error('The captcha script could not be loaded'))
    }
    addScript(env.CAPTCHA_SCRIPT_URL, {
      onLoad: () => (window.turnstile ? resolve(window.turnstile) : fail()),
      onError: fail,
    })
  })
  return loading
}
