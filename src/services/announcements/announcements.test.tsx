import { beforeEach, expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { fakeBackend } from '@/config/testing/fake-backend'
import { inApp } from '@/config/testing/in-app'
import { queryClient } from '@/config/queries/query-client'
import { markSignedIn } from '@/services/auth'
import {
  markNewFeaturesSeen,
  skipNewFeaturesAnnouncement,
  useNewFeaturesStore,
  useShouldShowNewFeatures,
} from './new-features'
import { useWhatsNew } from './whats-new'
import { storedUser } from '@/services/users/user-fixture'

const USER_ID = 3

const feedAnswers = (latest: string | null) =>
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () => Response.json({ latest }))

beforeEach(() => {
  queryClient.clear()
  markSignedIn()
  fakeBackend(() => ({ data: storedUser({ id: USER_ID }) }))
})

test('the announcement shows on the home page until it was seen or skipped, for each user', async () => {
  const onHome = await renderHook(() => useShouldShowNewFeatures(true), inApp)
  const elsewhere = await renderHook(() => useShouldShowNewFeatures(false), inApp)
  await vi.waitFor(() => expect(onHome.result.current).toBe(true))
  expect(elsewhere.result.current).toBe(false)

  skipNewFeaturesAnnouncement(USER_ID + 1)
  await onHome.rerender()
  expect(onHome.result.current).toBe(true)
  markNewFeaturesSeen(USER_ID)
  await vi.waitFor(() => expect(onHome.result.current).toBe(false))
})

test('what an earlier release stored is forgotten', async () => {
  const state = { seenByUser: { [USER_ID]: { seenUpdateId: 'aiAssistant', firstSeenAt: null } } }
  localStorage.setItem('new-features-storage', JSON.stringify({ state, version: 0 }))
  await useNewFeaturesStore.persist.rehydrate()
  expect(useNewFeaturesStore.getState()).toEqual({ seenByUser: {} })
})

test('the dot shows news that the user has not opened, and comes back with newer ones', async () => {
  feedAnswers('2031-05-04')
  const { result } = await renderHook(() => useWhatsNew(), inApp)
  await vi.waitFor(() => expect(result.current.hasUnseen).toBe(true))
  result.current.open()
  await vi.waitFor(() => expect(result.current.hasUnseen).toBe(false))

  feedAnswers('2031-05-05')
  await queryClient.invalidateQueries({ queryKey: ['whats-new'] })
  await vi.waitFor(() => expect(result.current.hasUnseen).toBe(true))
})

test('the desktop application opens the news in the system browser', async () => {
  feedAnswers(null)
  const openExternalUrl = vi.fn(async () => {})
  Object.assign(window, { desktopBridge: { openExternalUrl } })
  const { result } = await renderHook(() => useWhatsNew(), inApp)
  const click = new MouseEvent('click', { cancelable: true })
  result.current.open(click)
  expect(click.defaultPrevented).toBe(true)
  expect(openExternalUrl).toHaveBeenCalledExactlyOnceWith(result.current.url)
  expect(result.current.hasUnseen).toBe(false)
})
