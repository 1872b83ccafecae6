import { EventEmitter } from 'node:events'
import type { BaseWindow, MessageBoxOptions } from 'electron'
import { expect, test } from 'vitest'
import { standIn } from '../../src/config/testing/stand-in'
import { createQuestions } from './questions'

const UPDATE: MessageBoxOptions = { message: 'Update?', buttons: ['Cancel', 'Update'] }
const QUIT: MessageBoxOptions = { message: 'Quit?', buttons: ['Quit', 'Cancel'], cancelId: 1 }

/** Boxes stand on the main window until `answer` is called. */
function open() {
  const window = new EventEmitter()
  const done: string[] = []
  const answers: ((response: number) => void)[] = []
  const { ask } = createQuestions({
    dialog: {
      showMessageBox(...given: (BaseWindow | MessageBoxOptions)[]) {
        const [parent, question] = given
        done.push(parent === window && question && 'message' in question ? question.message : 'stands alone')
        return new Promise((resolve) =>
          answers.push((response) => resolve({ response, checkboxChecked: false })),
        )
      },
    },
    getMainWindow: () => standIn<BaseWindow>(window),
    raiseMainWindow: () => void done.push('raise'),
  })
  const settled = () => new Promise((resolve) => setTimeout(resolve))
  return { ask, window, done, settled, answer: (button: number) => answers.shift()?.(button) }
}

test('one question comes after the other, and one that is asked again only comes to the front', async () => {
  const { ask, done, settled, answer } = open()
  const update = ask('update', UPDATE)
  await settled()
  expect(done.splice(0)).toEqual(['raise', 'Update?'])
  const quit = ask('quit', QUIT)
  expect(await ask('update', UPDATE)).toBe(0)
  expect(await ask('quit', QUIT)).toBe(1)
  expect(done.splice(0)).toEqual(['raise', 'raise', 'raise'])
  answer(1)
  expect(await update).toBe(1)
  await settled()
  expect(done).toEqual(['raise', 'Quit?'])
  answer(0)
  expect(await quit).toBe(0)
})

test('a window that closes under its question answers no, and the next one is asked', async () => {
  const { ask, window, done, settled, answer } = open()
  const quit = ask('quit', QUIT)
  const update = ask('update', UPDATE)
  await settled()
  window.emit('closed')
  expect(await quit).toBe(1)
  await settled()
  expect(done).toContain('Update?')
  answer(0)
  answer(1)
  expect([await update, window.listenerCount('closed')]).toEqual([1, 0])
})
