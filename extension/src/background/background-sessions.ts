// Starts and ends sessions in a page of the application that stays in the background.
// Each command carries an id of its own; the first answer with that id, the time limit or a cancel settles it.
import { APP_FEATURE, BACKGROUND_START_FAILURE } from '@/services/browser-extension/constants'
import type { BackgroundStartOutcome } from '@/services/browser-extension/messages/app-messages'
import type { ExtensionPush } from '@/services/browser-extension/messages/extension-pushes'
import type {
  AppFeature,
  BackgroundInstantSessionType,
  CallPlatform,
} from '@/services/browser-extension/types'
import type { PopupActionResponse } from '../shared/messages'
import { appSupports, findAppTab, isAppTabConnected, postToAppTab, postToTab } from './app-transport'
import { type AppCommandResult, awaitAppAnswer } from './app-commands'
import { logInfo } from './log'

const BACKGROUND_START_TIMEOUT_MS = 25_000
const BACKGROUND_END_TIMEOUT_MS = 15_000

type BackgroundPost = 'sent' | 'no-app' | 'unsupported'

/**
 * Keeps silence apart from null, which askForStart returns when no page was reached.
 */
const NO_ANSWER: BackgroundStartOutcome = { status: 'failed', reason: BACKGROUND_START_FAILURE.NO_ANSWER }
const APP_OUTDATED: BackgroundStartOutcome = {
  status: 'failed',
  reason: BACKGROUND_START_FAILURE.APP_OUTDATED,
}

/** Null when no page of the application could be asked. */
export function startInBackground(platform: CallPlatform): Promise<BackgroundStartOutcome | null> {
  return askForStart(platform, APP_FEATURE.BACKGROUND_START, (requestId) => ({
    type: 'start-session-in-background',
    platform,
    requestId,
  }))
}

export function startInstantSessionInBackground(
  visitType: BackgroundInstantSessionType,
): Promise<BackgroundStartOutcome | null> {
  return askForStart(`instant ${visitType}`, APP_FEATURE.INSTANT_SESSION, (requestId) => ({
    type: 'start-instant-session',
    requestId,
    visitType,
  }))
}

async function askForStart(
  what: string,
  feature: AppFeature,
  commandFor: (requestId: string) => ExtensionPush,
): Promise<BackgroundStartOutcome | null> {
  logInfo(`background start: asking Halvend (${what})`)
  // The id must exist before the command can be built, so the wait is set up before it is known
  // whether a page can be reached.
  const { requestId, answer, cancel } = awaitAppAnswer(startOutcomeOf, BACKGROUND_START_TIMEOUT_MS)
  const post = await postInBackground(commandFor(requestId), feature)
  // No page got the command in these cases, so no answer can settle the wait; the cancel ends it
  // before the time limit.
  if (post !== 'sent') cancel()
  if (post === 'no-app') {
    logInfo('background start: no Halvend tab connected, opening one')
    return null
  }
  // `answer` is awaited only after a post that went out. 'unsupported' gives APP_OUTDATED without
  // waiting, 'sent' followed by null gives NO_ANSWER, and 'sent' with an outcome passes it on
  // unchanged.
  const outcome = post === 'unsupported' ? APP_OUTDATED : ((await answer) ?? NO_ANSWER)
  logInfo(`background start: ${outcome.status === 'started' ? 'started' : `failed (${outcome.reason})`}`)
  return outcome
}

export async function endInBackground(): Promise<PopupActionResponse> {
  const { requestId, answer, cancel } = awaitAppAnswer(hasEnded, BACKGROUND_END_TIMEOUT_MS)
  const post = await postInBackground(
    { type: 'end-session-in-background', requestId },
    APP_FEATURE.BACKGROUND_END,
  )
  // A falsy answer and null both give { ok: false }; `ended` is set only when the page confirmed
  // the end.
  if (post === 'sent') return (await answer) ? { ok: true, ended: true } : { ok: false }
  // Reached for 'no-app' and 'unsupported' alike; neither path below reads `answer`.
  cancel()
  if (post === 'no-app') return { ok: false, appMissing: true }
  // The page is connected but lacks the feature, so it gets the plain request to end. ok then
  // tells how the post went, not that the session is over.
  return { ok: await postToAppTab({ type: 'end-session-requested' }) }
}

const startOutcomeOf = (result: AppCommandResult) =>
  result.type === 'background-start-result' ? result.outcome : undefined

/**
 * Undefined for the other kind of result keeps that apart from an `ended` of false, which is an
 * answer.
 */
const hasEnded = (result: AppCommandResult) =>
  result.type === 'background-end-result' ? result.ended : undefined

async function postInBackground(command: ExtensionPush, feature: AppFeature): Promise<BackgroundPost> {
  // The search is the only await here; the checks and the post then run in one go, on the same tab
  // id.
  const tabId = (await findAppTab())?.id
  if (tabId === undefined || !isAppTabConnected(tabId)) return 'no-app'
  if (!appSupports(tabId, feature)) return 'unsupported'
  // A post that fails although the tab counted as connected becomes 'no-app', so a start returns
  // null and an end gives appMissing.
  return postToTab(tabId, command) ? 'sent' : 'no-app'
}
