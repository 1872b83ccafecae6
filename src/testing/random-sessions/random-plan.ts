import { randomNumbers } from '@/config/testing/random-numbers'

/** Something happens, then somebody speaks. */
export interface Step {
  happens: string
  words: number
}

export function randomPlan(seed: number, happenings: readonly string[]): Step[] {
  const random = randomNumbers(seed)
  return Array.from({ length: 3 + random(8) }, () => ({
    happens: happenings[random(happenings.length)] ?? 'nothing',
    // Some things happen at once.
    words: random(4) === 0 ? 0 : random(30),
  }))
}

/** Leaves out all that the plan fails without. */
export async function shrink<Step>(plan: Step[], fails: (plan: Step[]) => Promise<boolean>): Promise<Step[]> {
  for (const index of plan.keys()) {
    const shorter = plan.toSpliced(index, 1)
    if (await fails(shorter)) return shrink(shorter, fails)
  }
  return plan
}
