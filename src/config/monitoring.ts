import * as sentry from '@sentry/react'
import type { AnyRouter } from '@tanstack/react-router'
import type { ErrorInfo } from 'react'
import { lateLibrary } from '@/utils/late-library'
import { env } from './env'

/**
 * Errors are noticed from the first moment on. Most of the reporting library loads after the first screen; what
 * is reported before that waits for it.
 */

type Context = Parameters<typeof sentry.captureException>[1]

export const isErrorReportingEnabled = Boolean(env.SENTRY_DSN)

let tracedRouter: AnyRouter | undefined

const reporting = lateLibrary(async () => {
  const client = await import('./monitoring-client')
  client.startErrorReporting(env.SENTRY_DSN ?? '', tracedRouter)
  return client
})

/** The router names the traces of page loads and navigations. */
export function initErrorReporting(router?: AnyRouter) {
  if (!isErrorReportingEnabled) return
  tracedRouter = router
  const early = new AbortController()
  window.addEventListener('error', ({ error }) => captureException(error), early)
  window.addEventListener('unhandledrejection', ({ reason }) => captureException(reason), early)
  void reporting.start()
  reporting.use(() => early.abort()) // from here on the library listens itself
}

export const captureException = (error: unknown, context?: Context) =>
  whenReporting(() => sentry.captureException(error, context))

export const captureMessage = (message: string, context?: Context) =>
  whenReporting(() => sentry.captureMessage(message, context))

/** For the error callbacks of the screen tree. */
export const captureScreenError = (error: unknown, info: ErrorInfo) =>
  reporting.use((client) => client.captureReactException(error, info))

/** Runs the work inside a named span of the current trace, if anything is traced. */
export function inTraceSpan<Result>(name: string, op: string, work: () => Result): Result {
  const client = reporting.loaded()
  return client ? client.startSpan({ name, op }, work) : work()
}

function whenReporting(report: () => void) {
  if (sentry.getClient()) report()
  else reporting.use(report)
}
