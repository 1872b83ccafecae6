/** Runs tasks one after another; one that fails fails alone. */
export function createTaskQueue() {
  let last: Promise<unknown> = Promise.resolve()
  return <Result>(task: () => Promise<Result>): Promise<Result> => {
    const run = last.then(task)
    last = run.catch(() => undefined)
    return run
  }
}
