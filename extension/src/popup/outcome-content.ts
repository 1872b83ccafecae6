import { BACKGROUND_START_FAILURE } from '@/services/browser-extension/constants'
import type { BackgroundStartFailure, CallPlatform } from '@/services/browser-extension/types'
import { isAskedInFront } from '../shared/asked-in-front'
import { copy } from '../shared/copy'
import type { CopyKey } from '../shared/copy-keys'
import { GO_TO_APP, OPEN_APP, VIEW_SESSION } from './common-actions'
import type { PopupContent } from './popup-content'
import { START_FAILURE_KEY } from './start-failure-copy'

// What the popup shows while something is on its way, and how it went.

export const startingContent = (platform: CallPlatform | null): PopupContent => ({
  progress: true,
  tile: 'starting',
  title: copy('browserExtension.popup.startingTitle'),
  platform,
  body: copy('browserExtension.popup.startingBody'),
  secondary: VIEW_SESSION,
})

export const mayNotRecordContent = (): PopupContent => ({
  title: copy(START_FAILURE_KEY['may-not-record']),
  primary: GO_TO_APP,
})

/** After a failed start from a call, a picture of the toolbar shows where to try again. */
export function startFailedContent(
  reason: BackgroundStartFailure,
  { platform, isCallTab }: { platform: CallPlatform | null; isCallTab: boolean },
): PopupContent {
  if (reason === BACKGROUND_START_FAILURE.MAY_NOT_RECORD) return mayNotRecordContent()
  const body = copy(START_FAILURE_KEY[reason])
  if (isAskedInFront(reason)) {
    return { title: copy('browserExtension.popup.micHandoff.title'), body, primary: OPEN_APP }
  }
  return {
    tile: 'failed',
    title: copy('reminders.startFailed.title'),
    platform,
    body,
    toolbarDemo: isCallTab
      ? { badge: copy('browserExtension.toolbar.badge.startFailed'), isFailed: true }
      : undefined,
    help: { label: copy('micSetup.contactSupport'), request: { type: 'open-support' } },
  }
}

export const endedContent = (): PopupContent => ({
  tile: 'done',
  title: copy('browserExtension.popup.ended.title'),
  body: copy('browserExtension.popup.ended.body'),
  secondary: VIEW_SESSION,
})

export const ERROR_COPY = {
  unreachable: 'browserExtension.popup.errors.unreachable',
  start: 'browserExtension.popup.errors.start',
  appMissing: 'browserExtension.popup.errors.end',
  end: 'browserExtension.call.endError',
} as const satisfies Record<string, CopyKey>

export const errorContent = (problem: keyof typeof ERROR_COPY): PopupContent => ({
  tile: 'failed',
  title: copy('browserExtension.popup.errorTitle'),
  body: copy(ERROR_COPY[problem]),
  primary: OPEN_APP,
})
