import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { consumeLaunchKind, recordLaunch } from './launch-tracking'

let folder: string
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'halvend-'))
})
afterEach(() => rmSync(folder, { recursive: true }))

const launch = () => {
  recordLaunch(folder)
  return [consumeLaunchKind(), consumeLaunchKind()]
}

test('only the first launch on a computer is a first opening, and each tells it once', () => {
  expect([launch(), launch()]).toEqual([
    ['first_opened', null],
    ['opened', null],
  ])
  expect(new Date(readFileSync(join(folder, 'first-opened'), 'utf8')).getTime()).toBeCloseTo(Date.now(), -5)
})

test.each(['Local Storage', 'auth.token'])('%s tells of launches before there was a marker', (name) => {
  if (name === 'auth.token') writeFileSync(join(folder, name), '')
  else mkdirSync(join(folder, name))
  expect(launch()).toEqual(['opened', null])
})
