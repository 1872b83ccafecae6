import { randomUUID } from 'node:crypto'
import { readFileSync, rmSync } from 'node:fs'
import { replaceFile } from '../settings/replace-file'

/**
 * The state goes out with a sign-in and comes back in its link. Without it any web page could sign this application in
 * to an account of its own choice. One state serves until somebody is signed in, whichever browser tab that came from,
 * and it is kept in a file: the link may be what starts the application again.
 */
export function createBrowserSignIn(getPath: () => string) {
  let state: string | undefined

  function readState() {
    try {
      state ??= readFileSync(getPath(), 'utf8')
    } catch {
      // nobody has asked to sign in
    }
    return state
  }

  return {
    begin: (): string => {
      const current = readState() ?? randomUUID()
      state = current
      try {
        replaceFile(getPath(), current)
      } catch {
        // The state could not be stored, and serves until the application is closed.
      }
      return current
    },

    wasBegunHere: (returned: string | null): boolean => returned !== null && returned === readState(),

    end: () => {
      state = undefined
      try {
        rmSync(getPath(), { force: true })
      } catch {
        // The sign-in itself must not fail for it.
      }
    },
  }
}
