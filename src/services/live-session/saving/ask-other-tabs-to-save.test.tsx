import { expect, test, vi } from 'vitest'
import { heldTabLocks } from '@/utils/tab-lock'

/** A module of its own stands for each tab. */
const openTab = (name: string): Promise<typeof import('./ask-other-tabs-to-save')> =>
  import(/* @vite-ignore */ `./ask-other-tabs-to-save.ts?tab=${name}`)

test('every other tab has saved before the question is answered, and closed ones are not waited for', async () => {
  const [asking, recording, failing, closed] = [
    await openTab('asking'),
    await openTab('recording'),
    await openTab('failing'),
    await openTab('closed'),
  ]
  const saved: string[] = []
  const answers =
    (tab: string, save = () => Promise.resolve()) =>
    async () => {
      await save()
      saved.push(tab)
    }
  const leave = [
    asking.answerSaveRequests(answers('asking')),
    recording.answerSaveRequests(
      answers('recording', () => new Promise((resolve) => setTimeout(resolve, 50))),
    ),
    failing.answerSaveRequests(answers('failing', () => Promise.reject(new Error('Offline')))),
  ]
  closed.answerSaveRequests(answers('closed'))()
  const waitingTabs = async () => (await heldTabLocks()).filter((name) => name.includes('save-request'))
  await vi.waitFor(async () => expect(await waitingTabs()).toHaveLength(3))
  await asking.askOtherTabsToSave()
  expect(saved).toEqual(['recording'])
  for (const each of leave) each()
})
