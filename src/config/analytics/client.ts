import { AnalyticsExtensions, SessionReplayExtensions } from 'posthog-js/dist/extension-bundles'
import { posthog } from 'posthog-js/dist/module.slim.no-external'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { maskAnalyticsEvent } from './event-mask'
import { cleanSessionArrivals } from './stored-addresses'
import { env } from '../environment/env'
import { sanitizeRequest } from '../monitoring/addresses'
import { maskReplayAttribute } from '../replay-mask/attribute-mask'
import { maskReplayText } from '../replay-mask/text-mask'

const SECRET_INPUTS = { password: true, file: true }
const EVERY_INPUT = {
  ...SECRET_INPUTS,
  color: true,
  date: true,
  'datetime-local': true,
  email: true,
  hidden: true,
  month: true,
  number: true,
  range: true,
  search: true,
  select: true,
  tel: true,
  text: true,
  textarea: true,
  time: true,
  url: true,
  week: true,
}

/** The product-analytics library with the privacy settings of Halvend. A chunk of its own: it is big. */
export function startProductAnalytics(apiKey: string) {
  posthog.init(apiKey, {
    __extensionClasses: { ...SessionReplayExtensions, autocapture: AnalyticsExtensions.autocapture },
    api_host: env.POSTHOG_HOST ?? 'https://us.i.posthog.com',
    before_send: (event) => event && maskAnalyticsEvent(event),
    opt_out_useragent_filter: env.APP_ENV === 'local', // journeys drive a browser that calls itself a robot
    person_profiles: 'identified_only',
    // The desktop application's pages are files, where cookies do not last.
    persistence: IS_DESKTOP_APP ? 'localStorage' : 'localStorage+cookie',

    autocapture: env.POSTHOG_AUTOCAPTURE && { capture_copied_text: false },
    mask_all_text: false, // the event mask leaves the words of our own buttons
    mask_all_element_attributes: true,
    capture_pageview: false,
    capture_pageleave: true,

    disable_session_recording: true, // until a screen that may be recorded asks for it
    enable_recording_console_log: env.POSTHOG_CONSOLE_LOGS,
    session_recording: {
      maskAllInputs: false, // in favour of a list, because "all" leaves the names of chosen files readable
      maskInputOptions: env.POSTHOG_MASK_INPUTS ? EVERY_INPUT : SECRET_INPUTS,
      maskTextSelector: '*',
      maskTextFn: maskReplayText,
      maskAttributeFn: maskReplayAttribute,
      maskCapturedNetworkRequestFn: (request) => ({ ...request, name: sanitizeRequest(request.name) }),
      // These could otherwise be switched on from outside, and hold patient data.
      recordHeaders: false,
      recordBody: false,
      captureCanvas: { recordCanvas: false },
    },
  })
  cleanSessionArrivals(posthog)
  return posthog
}
