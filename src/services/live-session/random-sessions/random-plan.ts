/** Something happens, then somebody speaks. */
export interface Step {
  happens: string
  words: number
}

/** Always the same numbers for a seed. */
function randomNumbers(seed: number) {
  let state = seed * 2_654_435_761
  return (below: number) => {
    state = (Math.imul(state ^ (state >>> 15), 2_246_822_519) + 0x9e_37_79_b9) | 0
    return ((state ^ (state >>> 13)) >>> 0) % below
  }
}

export function randomPlan(seed: number, happenings: readonly string[]): Step[] {
  const random = randomNumbers(seed)
  return Array.from({ length: 3 + random(8) }, () => ({
    happens: happenings[random(happenings.length)] ?? 'nothing',
    words: random(30),
  }))
}

/** Leaves out all that the plan fails without. */
export async function shrink(plan: Step[], fails: (plan: Step[]) => Promise<boolean>): Promise<Step[]> {
  for (const index of plan.keys()) {
    const shorter = plan.toSpliced(index, 1)
    if (await fails(shorter)) return shrink(shorter, fails)
  }
  return plan
}
