import { expect, test } from 'vitest'
import { z } from 'zod'
import { keepInTab, takeFromTab } from './tab-memory'

const noise = (length: number) => crypto.getRandomValues(new Uint8Array(length))

const about = z.object({ visit: z.number() })

test('bytes come back as they were, once', () => {
  const parts = [noise(1_001), new Uint8Array(), noise(20_000)]
  keepInTab('test', { visit: 12 }, parts)
  expect(takeFromTab('test', about)).toEqual({ about: { visit: 12 }, parts })
  expect(takeFromTab('test', about)).toBeNull()
})

test('of more than the browser takes, the first part is kept', () => {
  const [minute, hour] = [noise(60_000), new Uint8Array(60_000 * 240)]
  keepInTab('test', { visit: 12 }, [minute, hour])
  const parts = takeFromTab('test', about)?.parts
  expect(parts?.[0]).toEqual(minute)
  expect(parts?.[1]?.length).toBeGreaterThan(1_000_000)
})
