import { expect, test, vi } from 'vitest'
import { markSignedIn, performLogout, userArrived } from '@/services/auth'
import { keepDraft, keptDraft } from './kept-drafts'
import { knownText } from './records'

test('after their own sign-out nothing that somebody typed lies in the tab, and they find it again', async () => {
  const draft = { text: 'Sleeps badly', known: knownText('') }
  const inTab = () => Object.keys(sessionStorage).filter((key) => key.startsWith('halvend'))
  markSignedIn()
  userArrived(2)
  keepDraft('notes-1', draft)
  await performLogout({ isExpectedBack: false })
  keepDraft('notes-2', draft) // as the sign-in page is left
  expect(inTab()).toEqual([])
  markSignedIn()
  userArrived(2)
  await vi.waitFor(() => expect(keptDraft('notes-1')).toEqual(draft))
})
