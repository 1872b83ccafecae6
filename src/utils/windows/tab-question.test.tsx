import { expect, test, vi } from 'vitest'
import { heldTabLocks } from './tab-lock'
import { createTabQuestion } from './tab-question'

test('every other tab has its say, one that fails is heard of, and a closed one is not waited for', async () => {
  const NAME = 'halvend:how-many'
  const openTab = () => createTabQuestion<number, number>(NAME)
  const asking = openTab()
  const leave = [
    asking.answer(() => Promise.resolve(0)),
    openTab().answer((number) => new Promise((resolve) => setTimeout(() => resolve(number * 2), 50))),
    openTab().answer(() => Promise.reject(new Error('Offline'))),
  ]
  openTab().answer(() => new Promise(() => {}))()
  const openTabs = async () => (await heldTabLocks()).filter((name) => name.startsWith(NAME))
  await vi.waitFor(async () => expect(await openTabs()).toHaveLength(3))
  expect(new Set(await asking.ask(21, { withinMs: 60_000 }))).toEqual(new Set([42, undefined]))
  for (const each of leave) each()
})
