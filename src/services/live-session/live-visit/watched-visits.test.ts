import { afterEach, expect, test, vi } from 'vitest'
import { standIn } from '@/config/testing/stand-in'

afterEach(() => void vi.unstubAllGlobals())

test('a reload forgets no visit whose transcript is still awaited: it may fail', async () => {
  const tab = new Map<string, string>()
  const sessionStorage = standIn<Storage>({
    getItem: (key: string) => tab.get(key) ?? null,
    setItem: (key: string, value: string) => void tab.set(key, value),
  })
  vi.stubGlobal('sessionStorage', sessionStorage)
  const openPage = async () => {
    vi.resetModules()
    const { useWatchedVisitsStore } = await import('./watched-visits')
    return useWatchedVisitsStore.getState()
  }

  const { watch, forget } = await openPage()
  for (const visitId of [12, 13]) watch(visitId)
  forget(12)
  expect((await openPage()).visitIds).toEqual([13])
})
