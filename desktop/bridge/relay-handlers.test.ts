import { expect, test } from 'vitest'
import { relayMessages } from './relay-handlers'
import { openWindows } from './windows-in-tests'

test('notes reach every window but the one that they were written in', () => {
  const { windows, widget, toast, pages } = openWindows()
  const notes = { visitId: 12, text: 'Sleeps badly' }
  relayMessages({ pages })['notes:notify-update'](windows.main!.webContents, notes)
  const heard = [['notes:updated', notes]]
  expect([windows.main?.heard, widget.heard, toast.heard]).toEqual([[], heard, heard])
})

test('the widget shows levels between silence and full', () => {
  const { windows, widget, pages } = openWindows()
  for (const level of [0.4, 1.7, -1, Number.NaN])
    relayMessages({ pages })['widget:audio-level'](windows.main!.webContents, level)
  expect(widget.heard.map(([, level]) => level)).toEqual([0.4, 1, 0])
})

test('a request to sign in waits for a main window that has to be made', () => {
  const { windows, pages, log } = openWindows()
  windows.main?.close()
  windows.main = null
  relayMessages({ pages })['notch:request-login']()
  expect([log, windows.main!.heard]).toEqual([['focus taken', 'made'], []])
  windows.main!.finishLoading()
  expect(windows.main!.heard).toEqual([['notch:request-login']])
})
