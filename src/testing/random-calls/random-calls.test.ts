import { expect, test, vi } from 'vitest'
import { shrink } from '../random-sessions/random-plan'
import { PLATFORMS, randomDay } from './random-day'
import { runDay } from './run-day'

/** `DAYS=1000 npx vitest run --project rules random-calls` looks further; `FIRST` is where it begins. */
const DAYS = Number(import.meta.env.DAYS ?? 4)
const FIRST = Number(import.meta.env.FIRST ?? 1)

vi.spyOn(console, 'log').mockReturnValue()

test.each(PLATFORMS)(
  'in calls on %s every word of a patient is in their own record, none of another one’s, and no silence is asked about',
  async (platform) => {
    const failed = []
    for (let seed = FIRST; seed < FIRST + DAYS; seed += 1) {
      const day = randomDay(seed, platform)
      if ((await runDay(day, platform)).length === 0) continue
      const shortest = await shrink(day, async (shorter) => (await runDay(shorter, platform)).length > 0)
      failed.push({ seed, shortest, problems: await runDay(shortest, platform) })
    }
    expect(failed).toEqual([])
  },
  3_600_000,
)
