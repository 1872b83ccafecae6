/** How long a test took. */
export type TestTime = { name: string; ms: number }

type UnitReport = { testResults: { assertionResults: { fullName: string; duration?: number | null }[] }[] }
type Suite = { suites?: Suite[]; specs?: { title: string; tests: { results: { duration: number }[] }[] }[] }

/** From a report of either test runner. */
export function testTimes(report: UnitReport | Suite): TestTime[] {
  if (!('testResults' in report)) return journeyTimes(report)
  const tests = report.testResults.flatMap(({ assertionResults }) => assertionResults)
  return tests.map(({ fullName, duration }) => ({ name: fullName, ms: duration ?? 0 }))
}

function journeyTimes({ suites = [], specs = [] }: Suite): TestTime[] {
  const own = specs.map(({ title, tests }) => {
    const results = tests.flatMap((test) => test.results)
    return { name: title, ms: results.reduce((sum, { duration }) => sum + duration, 0) }
  })
  return [...own, ...suites.flatMap(journeyTimes)]
}

/** The slowest ones, one a line. */
export function listSlowest(times: TestTime[], count: number): string {
  const slowest = times.toSorted((one, other) => other.ms - one.ms).slice(0, count)
  return slowest.map(({ name, ms }) => `${(ms / 1_000).toFixed(0).padStart(5)} s  ${name}`).join('\n')
}
