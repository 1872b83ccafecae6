type Answer<Value> = { isReady: true } | { value: Value } | { problem: string }

/** A slow phone needs long for an ordinary file, and nobody is kept from working by one that is made to have no end. */
const LIMIT_MS = 60_000

/**
 * Asks a worker one question and ends it: with its answer, when that takes too long, or when nobody waits any more. The
 * time counts from when the worker has been fetched: a slow connection says nothing about the question.
 */
export function askWorker<Value>(worker: Worker, question: unknown, signal: AbortSignal): Promise<Value> {
  return new Promise<Value>((resolve, reject) => {
    signal.throwIfAborted()
    const tooLong = () => reject(new Error('The worker took too long'))
    let limit = setTimeout(tooLong, LIMIT_MS)
    signal.addEventListener('abort', () => {
      clearTimeout(limit)
      reject(signal.reason)
    })
    worker.addEventListener('error', () => reject(new Error('The worker broke down')))
    worker.addEventListener('message', ({ data }: MessageEvent<Answer<Value>>) => {
      clearTimeout(limit)
      if ('isReady' in data) limit = setTimeout(tooLong, LIMIT_MS)
      else if ('value' in data) resolve(data.value)
      else reject(new Error(data.problem))
    })
    worker.postMessage(question, {})
  }).finally(() => worker.terminate())
}

/** The worker's side of it. */
// oxlint-disable-next-line typescript/no-unnecessary-type-parameters -- what arrives is what the page has sent
export function answerQuestions<Question>(answer: (question: Question) => unknown): void {
  postMessage({ isReady: true }, {})
  addEventListener('message', async ({ data }: MessageEvent<Question>) => {
    try {
      postMessage({ value: await answer(data) }, {})
    } catch (error) {
      postMessage({ problem: String(error) }, {})
    }
  })
}
