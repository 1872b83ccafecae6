import {
  breadcrumbsIntegration,
  init,
  startSpan as startLibrarySpan,
  tanstackRouterBrowserTracingIntegration,
  withStaticSpan,
} from '@sentry/react'
import type { AnyRouter } from '@tanstack/react-router'
import { getApiAddress } from '../backend/api-address'
import { env } from '../environment/env'
import { placeName } from './addresses'
import { scrubBreadcrumb, scrubEvent, scrubSpan } from './events'
import { privateReplay } from './replay'

export { captureException, captureMessage, captureReactException } from '@sentry/react'

/** The error-reporting library with the privacy settings of Halvend. A chunk of its own: it is big. */
export function startErrorReporting(dsn: string, router?: AnyRouter) {
  init({
    dsn,
    environment: env.APP_ENV,
    integrations: [
      ...(router ? [tanstackRouterBrowserTracingIntegration(router)] : []),
      breadcrumbsIntegration({ dom: { serializeAttribute: 'data-slot' } }),
      ...privateReplay(),
    ],
    tracesSampleRate: 0.1,
    tracePropagationTargets: [tracedRequests()],
    replaysSessionSampleRate: 0.1,
    replaysOnErrorSampleRate: 1,
    dataCollection: {
      userInfo: false,
      cookies: false,
      httpHeaders: false,
      httpBodies: [],
      urlQueryParams: false,
    },

    traceLifecycle: 'static', // whole transactions, so that one hook sees each of them
    beforeSend: scrubEvent,
    beforeSendTransaction: scrubEvent,
    beforeSendSpan: withStaticSpan(scrubSpan),
    beforeBreadcrumb: scrubBreadcrumb,
  })
}

/** The name of a trace's first step also travels beside the trace, where no filter sees it. */
export const startSpan = <Result>(name: string, op: string, work: () => Result) =>
  startLibrarySpan({ name: placeName(name), op }, work)

/** Only requests to the backend carry trace headers. */
const tracedRequests = () => {
  const pattern = env.SENTRY_TRACE_PROPAGATION_TARGET_REGEX
  return pattern ? new RegExp(pattern) : getApiAddress().origin
}
