import { app, dialog } from 'electron'
import { getAuthState } from './auth-state'

const CANCEL = 0
const SIGN_IN = 1

let isAsking = false

/**
 * For a sign-in that did not begin here. The sibling product may have sent it, or a stranger who wants this computer's
 * patients in an account of their own, and only the person at the desk can tell.
 */
export async function confirmSignIn(): Promise<boolean> {
  if (isAsking || getAuthState()) return false
  isAsking = true
  await app.whenReady()
  const { response } = await dialog.showMessageBox({
    type: 'question',
    message: `Sign in to ${app.name}?`,
    detail:
      'A page in your browser wants to sign you in. Continue only if you have just signed in there yourself.',
    buttons: ['Cancel', 'Sign in'],
    cancelId: CANCEL,
    defaultId: CANCEL,
  })
  isAsking = false
  return response === SIGN_IN
}
