import type * as sentry from '@sentry/react'
import type { AnyRouter } from '@tanstack/react-router'
import type { ErrorInfo } from 'react'
import { lateLibrary } from '@/utils/drawing/late-library'
import { env } from '../environment/env'

/** Errors are noticed from the first moment on, and reported once the reporting library has loaded. */

type Reports = Pick<typeof sentry, 'captureException' | 'captureMessage' | 'captureReactException'> & {
  startSpan: <Result>(name: string, op: string, work: () => Result) => Result
}
type Context = Parameters<Reports['captureException']>[1]

export const isErrorReportingEnabled = Boolean(env.SENTRY_DSN)

let tracedRouter: AnyRouter | undefined

export const errorReporting = lateLibrary<Reports>(async () => {
  const client = await import('./client')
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
  void errorReporting.start()
  errorReporting.use(() => early.abort()) // from here on the library listens itself
}

export const captureException = (error: unknown, context?: Context) =>
  errorReporting.use((library) => library.captureException(error, context))

export const captureMessage = (message: string, context?: Context) =>
  errorReporting.use((library) => library.captureMessage(message, context))

/** For the error callbacks of the screen tree. */
export const captureScreenError = (error: unknown, info: ErrorInfo) =>
  errorReporting.use((library) => library.captureReactException(error, info))

/** Runs the work inside a named span of the current trace, if anything is traced. */
export function inTraceSpan<Result>(name: string, op: string, work: () => Result): Result {
  const library = errorReporting.loaded()
  return library ? library.startSpan(name, op, work) : work()
}
