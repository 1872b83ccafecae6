import { app } from 'electron'
import { questions } from '../start-up/services'
import { getAuthState } from './auth-state'

const CANCEL = 0
const SIGN_IN = 1

/**
 * For a sign-in that did not begin here. The sibling product may have sent it, or a stranger who wants this computer's
 * patients in an account of their own, and only the person at the desk can tell.
 */
export async function confirmSignIn(): Promise<boolean> {
  if (getAuthState()) return false
  await app.whenReady()
  const answer = await questions.ask('sign-in', {
    type: 'question',
    message: `Sign in to ${app.name}?`,
    detail:
      'A page in your browser wants to sign you in. Continue only if you have just signed in there yourself.',
    buttons: ['Cancel', 'Sign in'],
    cancelId: CANCEL,
    defaultId: CANCEL,
  })
  // Somebody may have signed in meanwhile.
  return answer === SIGN_IN && !getAuthState()
}
