// Starts and ends sessions in a page of the application that stays in the background.
import { APP_FEATURE, BACKGROUND_START_FAILURE } from '@/services/browser-extension/constants'
import type { BackgroundStartOutcome } from '@/services/browser-extension/messages/app-messages'
import type { ExtensionPush } from '@/services/browser-extension/messages/extension-pushes'
import type {
  AppFeature,
  BackgroundInstantSessionType,
  CallPlatform,
} from '@/services/browser-extension/types'
import type { PopupActionResponse } from '../../shared/messages'
import { appSupports, isAppTabConnected, postToTab } from './app-ports'
import { findAppTab, postToAppTab } from './app-tabs'
import { type AppCommandResult, awaitAppAnswer, forgetAppCommands } from './commands'
import { logInfo } from '../log'

const BACKGROUND_START_TIMEOUT_MS = 25_000
const BACKGROUND_END_TIMEOUT_MS = 15_000

/**
 * Stands in for an answer of null, so that null from askForStart keeps one meaning: no page was
 * reached, and the caller may open one.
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
  const reply = await askInBackground(feature, commandFor, startOutcomeOf, BACKGROUND_START_TIMEOUT_MS)
  if (reply === 'no-app') {
    logInfo('background start: no Halvend tab connected, opening one')
    return null
  }
  // A page that lacks the feature was sent nothing and fails at once. One that was asked but
  // stayed silent for 25,000 ms, or went away meanwhile, gives { answer: null } and so NO_ANSWER.
  const outcome = reply === 'unsupported' ? APP_OUTDATED : (reply.answer ?? NO_ANSWER)
  logInfo(`background start: ${outcome.status === 'started' ? 'started' : `failed (${outcome.reason})`}`)
  return outcome
}

export async function endInBackground(): Promise<PopupActionResponse> {
  // `as const` keeps the type field a literal; widened to string, the command would no longer fit
  // ExtensionPush.
  const endCommand = (requestId: string) => ({ type: 'end-session-in-background', requestId }) as const
  const reply = await askInBackground(
    APP_FEATURE.BACKGROUND_END,
    endCommand,
    hasEnded,
    BACKGROUND_END_TIMEOUT_MS,
  )
  if (reply === 'no-app') return { ok: false, appMissing: true }
  // A page without this feature still gets a request to end, but no answer is awaited: ok is just
  // what the post returned, and `ended` is left out.
  if (reply === 'unsupported') return { ok: await postToAppTab({ type: 'end-session-requested' }) }
  // A falsy answer and no answer within 15,000 ms both come out as { ok: false }.
  return reply.answer ? { ok: true, ended: true } : { ok: false }
}

const startOutcomeOf = (result: AppCommandResult) =>
  result.type === 'background-start-result' ? result.outcome : undefined

/**
 * Undefined leaves the waiter in place, while false is a real answer that settles it.
 */
const hasEnded = (result: AppCommandResult) =>
  result.type === 'background-end-result' ? result.ended : undefined

/** Asks the page where it is, without bringing it forward. An answer of null never came. */
async function askInBackground<Answer>(
  feature: AppFeature,
  commandFor: (requestId: string) => ExtensionPush,
  read: (result: AppCommandResult) => Answer | undefined,
  timeoutMs: number,
): Promise<'no-app' | 'unsupported' | { answer: Answer | null }> {
  const appTabId = (await findAppTab())?.id
  // From here to the post nothing is awaited, so no other handler can run between the checks and
  // the sending.
  if (appTabId === undefined || !isAppTabConnected(appTabId)) return 'no-app'
  if (!appSupports(appTabId, feature)) return 'unsupported'
  const { requestId, answer } = awaitAppAnswer(appTabId, read, timeoutMs)
  if (postToTab(appTabId, commandFor(requestId))) return { answer: await answer }
  // The post failed, so the waiter made above has to go, or its timer would run to the limit. This
  // gives up every waiter of the tab, so others still waiting on it get null too.
  forgetAppCommands(appTabId)
  return 'no-app'
}
