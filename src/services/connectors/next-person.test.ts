import { afterEach, expect, test, vi } from 'vitest'
import { markSignedIn, performLogout } from '@/services/auth'
import { saveConnectorChatReturn, takeConnectorChatReturn, useConnectorChatEventStore } from './chat-return'
import { useDriveAccessRequestStore } from './drive-access-request'
import { showGooglePicker } from './google-picker'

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

  await performLogout()
  expect(takeConnectorChatReturn('dropbox')).toBeNull()
  expect(useConnectorChatEventStore.getState().pending).toBeNull()
  expect(useDriveAccessRequestStore.getState().take()).toBe(false)
})

test("the chooser that shows one person's files closes when they are signed out", async () => {
  const shown: string[] = []
  class Chooser {
    addView = () => this
    setOAuthToken = () => this
    setDeveloperKey = () => this
    setAppId = () => this
    enableFeature = () => this
    setCallback = () => this
    build = () => ({
      setVisible: (isVisible: boolean) => shown.push(isVisible ? 'open' : 'closed'),
      dispose: () => shown.push('gone'),
    })
  }
  const picker = { DocsView: Chooser, PickerBuilder: Chooser, Feature: { MULTISELECT_ENABLED: 'many' } }
  vi.stubGlobal('window', {
    gapi: { load: (_: string, onLoaded: () => void) => onLoaded() },
    google: { picker },
  })
  markSignedIn()
  const token = { accessToken: 'key', developerKey: 'developer', appId: 'app' }
  const picked = showGooglePicker(token)
  await vi.waitFor(() => expect(shown).toEqual(['open']))

  await performLogout()
  expect(await picked).toBeNull()
  expect(shown).toEqual(['open', 'closed', 'gone'])
})
