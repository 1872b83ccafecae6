import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { createBridge } from './create-bridge'
import { registerHandlers, type Sender } from './handlers'
import { openWindows, type TestWindow } from './windows-in-tests'

test('only the main window signs out, replaces a token or says what the session does', async () => {
  const { windows, widget, pages } = openWindows()
  const heard: string[] = []
  const note = (what: string) => () => void heard.push(what)
  const hearing = new Map<string, (event: { sender: Sender }, ...sent: unknown[]) => unknown>()

  registerHandlers({
    ipcMain: {
      handle: (channel, answer) => void hearing.set(channel, answer),
      on: (channel, take) => hearing.set(channel, take),
    },
    isFromMainWindow: pages.isFromMainWindow,
    requests: { 'auth:delete-token': note('signed out'), 'auth:get-state': () => true },
    messages: { 'notch:session-ended': note('ended'), 'notch:request-login': note('asked to sign in') },
  })
  const bridgeOf = ({ webContents: sender }: TestWindow) =>
    createBridge({
      invoke: async (channel, ...values) => hearing.get(channel)?.({ sender }, ...values),
      send: (channel, ...values) => void hearing.get(channel)?.({ sender }, ...values),
      on: () => {},
      removeListener: () => {},
    })

  const fromWidget = bridgeOf(widget)
  await expect(fromWidget.deleteAuthToken()).rejects.toThrow('main window')
  fromWidget.notchSessionEnded()
  fromWidget.notchRequestLogin()
  expect([heard, await fromWidget.getAuthState()]).toEqual([['asked to sign in'], true])

  const fromMain = bridgeOf(windows.main!)
  await fromMain.deleteAuthToken()
  fromMain.notchSessionEnded()
  expect(heard).toEqual(['asked to sign in', 'signed out', 'ended'])
})

test('a page hears why a file cannot be read, not whose folder it lies in', async () => {
  const failure = new Promise((resolve) =>
    registerHandlers({
      ipcMain: {
        handle: (_channel, answer) => resolve(answer({ sender: openWindows().widget.webContents })),
        on: () => {},
      },
      isFromMainWindow: () => true,
      requests: { 'auth:get-token': () => readFileSync('/Users/jane/auth.token', 'utf8') },
      messages: {},
    }),
  )
  await expect(failure).rejects.toThrow(/^ENOENT$/)
})
