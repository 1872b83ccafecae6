import { afterEach, expect, test, vi } from 'vitest'
import { markSignedIn, performLogout } from '@/services/auth'
import { saveConnectorChatReturn, takeConnectorChatReturn, useConnectorChatEventStore } from './chat-return'
import { useDriveAccessRequestStore } from './drive-access-request'
import { reportDrivePick, waitForDrivePick } from './drive-pick'

afterEach(() => vi.unstubAllGlobals())

test('a connection that one person began for a chat leads the next one nowhere', async () => {
  const stored = new Map<string, string>()
  vi.stubGlobal('sessionStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, text: string) => stored.set(key, text),
    removeItem: (key: string) => stored.delete(key),
  })
  saveConnectorChatReturn(7, 'dropbox')
  const event = { kind: 'connector_connected', connector: 'dropbox' } as const
  useConnectorChatEventStore.getState().set({ chatId: 7, event, pickDriveFilesFirst: false })
  useDriveAccessRequestStore.getState().request()

  await performLogout({ isExpectedBack: false })
  expect(takeConnectorChatReturn('dropbox')).toBeNull()
  expect(useConnectorChatEventStore.getState().pending).toBeNull()
  expect(useDriveAccessRequestStore.getState().take()).toBe(false)
})

test('files that one person picks in the browser once they have signed out are not shown to the next one', async () => {
  markSignedIn()
  const picked = waitForDrivePick('first')
  await performLogout({ isExpectedBack: false })
  markSignedIn()
  reportDrivePick({ requestId: 'first', files: [{ id: 'f1', name: 'Helen Marsh.pdf' }] })
  expect(await picked).toBeNull()
})
