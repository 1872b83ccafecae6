import { expect, test, vi } from 'vitest'
import { readLocal, writeLocal } from '@/utils/local-storage'

type Presence = typeof import('./user-presence')
let pages = 0

/** A page that starts in this tab, with a memory of its own. */
async function startPage(): Promise<Presence> {
  pages += 1
  const presence: Presence = await import(
    /* @vite-ignore */ `/src/services/auth/user-presence.ts?page=${pages}`
  )
  return presence
}

test('what a tab keeps of somebody is gone once another person signs in, also elsewhere and before a reload', async () => {
  const first = await startPage()
  first.userArrived(1)
  sessionStorage.setItem('halvend:words-to-save', 'Helen takes lisinopril')
  // The tab shows another site meanwhile, and hears nothing of the sign-out and of the next sign-in.
  writeLocal(first.SIGNED_IN_USER_KEY, '2')

  const same = await startPage()
  same.userArrived(1)
  expect(sessionStorage.getItem('halvend:words-to-save')).toBe('Helen takes lisinopril')

  writeLocal(first.SIGNED_IN_USER_KEY, '2')
  const next = await startPage()
  const forget = vi.fn()
  next.onSuccession(forget)
  next.userArrived(2)
  expect(forget).toHaveBeenCalledOnce()
  expect(sessionStorage.getItem('halvend:words-to-save')).toBeNull()
  expect(readLocal(next.SIGNED_IN_USER_KEY)).toBe('2')
})
