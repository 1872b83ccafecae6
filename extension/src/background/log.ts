/** The extension's only log line: it stays in the worker's console, and never names a call or a patient. */
export function logInfo(message: string): void {
  console.info(`[Halvend] ${message}`)
}
