import { afterEach, expect, test, vi } from 'vitest'

const RECORDS = import.meta.glob('./*/records.ts')
const TOO_MUCH = ['zustand', 'axios', '@tanstack/react-query']

afterEach(() => {
  for (const library of TOO_MUCH) vi.doUnmock(library)
  vi.resetModules()
})

test.each(Object.entries(RECORDS))('%s loads no store, no client and no query', async (_, load) => {
  vi.resetModules()
  for (const library of TOO_MUCH) {
    vi.doMock(library, () => {
      throw new Error(`The records load ${library}`)
    })
  }
  await expect(load()).resolves.toBeDefined()
})
