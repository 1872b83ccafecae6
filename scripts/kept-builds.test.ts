import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, expect, test } from 'vitest'
import { buildOnce } from './kept-builds.ts'

const place = mkdtempSync(join(tmpdir(), 'halvend-build-'))
afterEach(() => rmSync(place, { recursive: true }))

test('builds again only for other sources or settings, when the last build failed, and once for two who start at once', async () => {
  const [folder, source] = [join(place, 'built'), join(place, 'source.txt')]
  mkdirSync(folder)
  const write = `require('fs').appendFileSync(${JSON.stringify(join(folder, 'builds'))}, process.env.WORD)`
  const build = (WORD: string, then = '') =>
    buildOnce({
      name: 'a test',
      folder,
      sources: [place + '/source.txt'],
      settings: { WORD },
      command: [process.execPath, '-e', write + then],
    })

  writeFileSync(source, 'one')
  await build('a')
  await build('a')
  writeFileSync(source, 'two')
  await build('b')
  expect(await build('c', ';process.exit(1)')).toBe(false)
  expect(await build('c')).toBe(true)
  await Promise.all([build('d'), build('d')])
  expect(readFileSync(join(folder, 'builds'), 'utf8')).toBe('abccd')
})
