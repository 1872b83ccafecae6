/*
 * Reads one store four ways in a single hook, dismisses notices through the plain function, and
 * checks that just the matching reading turns true and what localStorage then holds.
 */
import { expect, test } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { dismissPatientFilesNotice, useIsPatientFilesNoticeDismissed } from './patient-files-notices'

test('a notice is dismissed for one user and kind, on this device for good', async () => {
  const { result } = await renderHook(() => [
    useIsPatientFilesNoticeDismissed('savedToPatient', 1),
    useIsPatientFilesNoticeDismissed('conversationOnly', 1),
    useIsPatientFilesNoticeDismissed('savedToPatient', 2),
    useIsPatientFilesNoticeDismissed('savedToPatient', undefined),
  ])
  dismissPatientFilesNotice('savedToPatient', 1)
  // The component renders again some time after the store changes, hence the polling.
  await expect.poll(() => result.current).toEqual([true, false, false, false])
  dismissPatientFilesNotice('conversationOnly', 1)
  await expect.poll(() => result.current).toEqual([true, true, false, false])
  // With nothing stored, parsing '' throws and the test fails. The second dismissal has joined the
  // first under user 1.
  expect(JSON.parse(localStorage.getItem('patient-files-notice-storage') ?? '')).toEqual({
    state: { dismissedByUser: { 1: { savedToPatient: true, conversationOnly: true } } },
    version: 0,
  })
})
