import { forThisUser } from '@/services/auth'
import { pause } from '@/utils/waiting'

/** As long as a gateway may hold a request back whose page has given it up. */
const LOOKS_AFTER_MS = [0, 20_000, 100_000]

/**
 * A save that nobody answered may still reach the backend, after a newer one, and take its place. So what is stored is
 * looked at once more when such a save can no longer come.
 */
export async function watchForLateSaves(putRight: () => Promise<unknown>) {
  const userIsSignedIn = forThisUser({ keepsPage: false })
  for (const waitMs of LOOKS_AFTER_MS) {
    await pause(waitMs)
    await userIsSignedIn()
    await putRight().catch(() => {})
  }
}
