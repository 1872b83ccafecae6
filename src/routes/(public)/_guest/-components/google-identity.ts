import type { GooglePickerModule } from '@/services/connectors/records'
import { env } from '@/config/environment/env'
import { addScript } from '@/utils/drawing/add-script'

/** As much of Google's sign-in script as this page uses. */
interface GoogleIdentity {
  initialize(settings: { client_id: string; callback: (answer: { credential?: string }) => void }): void
  renderButton(container: HTMLElement, look: GoogleButtonLook): void
}

interface GoogleButtonLook {
  type: 'standard'
  size: 'large'
  shape: 'pill'
  logo_alignment: 'center'
  text: GoogleButtonText
  theme: 'outline' | 'filled_black'
  locale: string
  width: number
}

export type GoogleButtonText = 'signin_with' | 'signup_with'

declare global {
  interface Window {
    google?: { accounts?: { id?: GoogleIdentity }; picker?: GooglePickerModule }
  }
}

export const googleIdentity = () => window.google?.accounts?.id

export function addGoogleIdentityScript(handlers: { onLoad: () => void; onError: () => void }) {
  const address = new URL(env.GOOGLE_SIGN_IN_SCRIPT_URL)
  address.searchParams.set('hl', 'en_US')
  return addScript(address.href, handlers)
}
