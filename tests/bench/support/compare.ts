const WARM_UP_MS = 1_000
const MEASURED_MS = 4_000

/** The ratio up to which two runs count as level: on a busy machine even one and the same run differs by a tenth. */
export const LEVEL = 1.15

type Run = () => unknown

/** Runs ours and the reference by turns, so that both meet the same machine. Prints their medians and gives the ratio. */
export async function compare(title: string, ours: Run, referenceName: string, reference: Run) {
  await runByTurns(ours, reference, WARM_UP_MS)
  const [oursMs, referenceMs] = await runByTurns(ours, reference, MEASURED_MS)
  const width = referenceName.length + 2
  const ratio = oursMs / referenceMs
  console.log(title)
  console.log(`  ${'ours'.padEnd(width)}${oursMs.toFixed(1)} ms`)
  console.log(`  ${referenceName.padEnd(width)}${referenceMs.toFixed(1)} ms`)
  console.log(`  ours takes ${ratio.toFixed(2)} of the reference's time`)
  return ratio
}

async function runByTurns(ours: Run, reference: Run, forMs: number): Promise<[number, number]> {
  const oursMs: number[] = []
  const referenceMs: number[] = []
  for (const end = performance.now() + forMs; performance.now() < end;) {
    oursMs.push(await timed(ours))
    referenceMs.push(await timed(reference))
  }
  return [median(oursMs), median(referenceMs)]
}

async function timed(run: Run) {
  const start = performance.now()
  await run()
  return performance.now() - start
}

const median = (times: number[]) => times.toSorted((a, b) => a - b)[Math.floor(times.length / 2)] ?? 0
