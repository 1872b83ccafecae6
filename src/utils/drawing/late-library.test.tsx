import { beforeAll, expect, test, vi } from 'vitest'
import { lateLibrary } from './late-library'

// The library waits for the first paint.
beforeAll(() => {
  document.body.textContent = 'Halvend'
})

test('what is asked of a library before it is there is done then, in order', async () => {
  const done: string[] = []
  const library = lateLibrary(async () => (word: string) => done.push(word))
  library.use((say) => say('before the start'))
  const started = library.start()
  library.use((say) => say('first'))
  library.use((say) => say('second'))
  await started
  library.use((say) => say('third'))
  expect(done).toEqual(['first', 'second', 'third'])
})

test('a library that cannot be loaded breaks nothing', async () => {
  const library = lateLibrary<() => void>(() => Promise.reject(new Error('blocked')))
  const task = vi.fn()
  const started = library.start()
  library.use(task)
  await started
  library.use(task)
  expect(task).not.toHaveBeenCalled()
})
