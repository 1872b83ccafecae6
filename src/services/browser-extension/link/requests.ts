import type * as z from 'zod/mini'
import { env } from '@/config/environment/env'
import {
  awaitCallTabResponseSchema,
  captureCallTabResponseSchema,
  pingResponseSchema,
  type PingResponse,
  type WebRequest,
} from '../messages/web-requests'
import { getExtensionRuntime, type ExtensionRuntime } from './runtime'

const EXTENSION_PING_TIMEOUT_MS = 1_500
const EXTENSION_REQUEST_TIMEOUT_MS = 3_000

export class BrowserExtensionUnavailableError extends Error {
  override name = 'BrowserExtensionUnavailableError'
  constructor() {
    super('The Halvend browser extension did not answer.')
  }
}

/** Asks the extension once. Rejects when it does not answer in time, or not what was asked for. */
export async function sendExtensionRequest<Reply extends z.ZodMiniType>(
  request: WebRequest,
  replySchema: Reply,
  timeLimitMs = EXTENSION_REQUEST_TIMEOUT_MS,
  runtime = getExtensionRuntime(),
): Promise<z.infer<Reply>> {
  if (!runtime) throw new BrowserExtensionUnavailableError()
  return replySchema.parse(await ask(runtime, request, timeLimitMs))
}

const ask = (runtime: ExtensionRuntime, request: WebRequest, timeLimitMs: number) =>
  new Promise<unknown>((resolve, reject) => {
    const giveUp = () => {
      clearTimeout(timer)
      reject(new BrowserExtensionUnavailableError())
    }
    const timer = setTimeout(giveUp, timeLimitMs)
    try {
      runtime.sendMessage(env.BROWSER_EXTENSION_ID, request, (reply) => {
        clearTimeout(timer)
        if (runtime.lastError) giveUp()
        else resolve(reply)
      })
    } catch {
      giveUp()
    }
  })

/** For a stream of the call tab's sound. */
export const requestCallTabCapture = () =>
  sendExtensionRequest({ type: 'capture-call-tab' }, captureCallTabResponseSchema)

/** From now on a click on the extension in the call's tab is meant for this page, until the wait is cancelled. */
export const awaitCallTab = () => sendExtensionRequest({ type: 'await-call-tab' }, awaitCallTabResponseSchema)

/** What is known of the extension in this browser. */
export type ExtensionProbe = { installed: false } | ({ installed: true } & Omit<PingResponse, 'type'>)

/** An extension that does not answer is none. */
export async function fetchExtensionStatus(runtime = getExtensionRuntime()): Promise<ExtensionProbe> {
  try {
    const { type: _pong, ...facts } = await sendExtensionRequest(
      { type: 'ping' },
      pingResponseSchema,
      EXTENSION_PING_TIMEOUT_MS,
      runtime,
    )
    return { installed: true, ...facts }
  } catch {
    return { installed: false }
  }
}
