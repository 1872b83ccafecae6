import { expect, test, vi } from 'vitest'
import { readLocal, writeLocal } from '@/utils/storage/local-storage'

type Presence = typeof import('./user-presence')

/** Pages that start in this tab, each with a memory of its own. */
const pages = [
  import.meta.glob<Presence>('./user-presence.ts', { query: '?page=1' }),
  import.meta.glob<Presence>('./user-presence.ts', { query: '?page=2' }),
  import.meta.glob<Presence>('./user-presence.ts', { query: '?page=3' }),
  import.meta.glob<Presence>('./user-presence.ts', { query: '?page=4' }),
  import.meta.glob<Presence>('./user-presence.ts', { query: '?page=5' }),
  import.meta.glob<Presence>('./user-presence.ts', { query: '?page=6' }),
  import.meta.glob<Presence>('./user-presence.ts', { query: '?page=7' }),
].flatMap((modules) => Object.values(modules))

async function startPage(): Promise<Presence> {
  const page = await pages.shift()?.()
  if (!page) throw new Error('There are no more pages.')
  return page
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

test.each([
  { end: 'expired', isExpectedBack: true, left: 'Helen takes lisinopril' },
  { end: 'was ended by its person', isExpectedBack: false, left: null },
])('a tab that showed another site while the session $end keeps $left', async ({ isExpectedBack, left }) => {
  const elsewhere = await startPage()
  elsewhere.userArrived(1)
  sessionStorage.setItem('halvend:words-to-save', 'Helen takes lisinopril')
  elsewhere.forgetSignedInUser({ isExpectedBack })
  await startPage()
  expect(sessionStorage.getItem('halvend:words-to-save')).toBe(left)
})
