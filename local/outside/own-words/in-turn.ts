/** Lets so many calls run at once; the others wait in the order in which they came. */
export function inTurn<Input, Output>(limit: number, run: (input: Input) => Promise<Output>) {
  const waiting: (() => void)[] = []
  let running = 0
  return async (input: Input): Promise<Output> => {
    if (running === limit) await new Promise<void>((resolve) => void waiting.push(resolve))
    else running += 1
    try {
      return await run(input)
    } finally {
      const next = waiting.shift()
      if (next) next()
      else running -= 1
    }
  }
}
