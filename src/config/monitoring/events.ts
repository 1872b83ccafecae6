import type { Breadcrumb, Event } from '@sentry/react'
import { keepOnly } from './allowed'
import { BREADCRUMB, REPORT, SPAN } from './reports'

/** What error reporting calls for everything that is about to leave the page. Events are changed in place. */

type Span = NonNullable<Event['spans']>[number]

/** An error, or a trace. */
export const scrubEvent = <Report extends Event>(event: Report) => keepOnly(event, REPORT)

/** Also called for the measurements that the library sends on their own, outside any transaction. */
export const scrubSpan = (span: Span) => keepOnly(span, SPAN)

export const scrubBreadcrumb = (breadcrumb: Breadcrumb): Breadcrumb | null =>
  breadcrumb.category === 'console' ? null : keepOnly({ ...breadcrumb }, BREADCRUMB)
