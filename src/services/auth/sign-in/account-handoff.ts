import { openBesideOthers } from '../session-in-doubt'
import { mintLoginCode } from './account-api'
import {
  clearPendingBaaAcceptance,
  readPendingBaaAcceptance,
  type PendingBaaAcceptance,
} from './pending-consent'
import { openSession, type LoginMethod } from './session-api'

export interface AccountHandoff {
  accessToken: string
  loginMethod: LoginMethod
  /** Who signs in, where the page knows it. */
  email?: string
  /** Given at sign-up. Otherwise what is still kept from an earlier sign-up goes along. */
  consent?: PendingBaaAcceptance
}

/** The second leg of a sign-in. Gives the one-time desktop code, if the session is for the desktop application. */
export async function handOffToApp({ accessToken, loginMethod, email, consent }: AccountHandoff) {
  const code = await mintLoginCode(accessToken)
  const desktopCode = await openBesideOthers(() =>
    openSession({ code, consent: consent ?? readPendingBaaAcceptance(email), loginMethod }),
  )
  clearPendingBaaAcceptance(email)
  return desktopCode
}
