import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { outsideRequests } from './outside-handlers'
import { openWindow } from './windows-in-tests'

const sender = openWindow().webContents

test('only web addresses leave for the browser', async () => {
  const opened: string[] = []
  const requests = outsideRequests({
    openExternal: async (address) => void opened.push(address),
    showSaveDialog: () => Promise.reject(new Error('Nobody saves')),
    getDownloadsFolder: () => '',
  })
  const addresses = ['https://example.org/a', 'file:///etc/hosts', 'ms-settings:sound', 'no address', '']
  for (const address of addresses) await requests['open-external-url'](sender, address)
  expect(opened).toEqual(['https://example.org/a'])
})

test('a document is written where the clinician says, and nowhere when the question is closed', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'documents-'))
  const save = (answer: { canceled: boolean; filePath: string }) =>
    outsideRequests({
      openExternal: async () => {},
      showSaveDialog: async () => answer,
      getDownloadsFolder: () => folder,
    })['pdf:open'](sender, { data: new Uint8Array([37, 80, 68, 70]), fileName: 'Note.pdf' })

  const filePath = join(folder, 'Chosen.pdf')
  expect(await save({ canceled: true, filePath: '' })).toEqual({ success: false, canceled: true })
  expect(await save({ canceled: false, filePath })).toEqual({ success: true })
  expect(readFileSync(filePath, 'utf8')).toBe('%PDF')
  await expect(save({ canceled: false, filePath: join(folder, 'missing', 'a.pdf') })).rejects.toThrow(
    'ENOENT',
  )
  rmSync(folder, { recursive: true })
})
