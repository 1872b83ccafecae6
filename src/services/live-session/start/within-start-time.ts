const START_TIME_LIMIT_MS = 20_000

class StartTookTooLongError extends Error {
  override name = 'StartTookTooLongError'
}

/**
 * A start belongs to the moment when it was asked for. One whose answer comes later has failed, and must not record
 * whoever is in the room by then; `undo` takes back what came of it.
 */
export function withinStartTime<Answer>(
  request: Promise<Answer>,
  undo?: (late: Answer) => void,
): Promise<Answer> {
  return new Promise((resolve, reject) => {
    let isLate = false
    const timer = setTimeout(() => {
      isLate = true
      reject(new StartTookTooLongError('The backend did not answer in time'))
    }, START_TIME_LIMIT_MS)
    request
      .finally(() => clearTimeout(timer))
      .then((answer) => (isLate ? undo?.(answer) : resolve(answer)))
      .catch(reject)
  })
}
