/*
 * Gives every partition the same session and puts a page's requests to the handlers the shell has
 * set. A permission goes to the synchronous check first and, if that agrees, to the request
 * handler. Screen capture takes the same route as `display-capture` before its own handler chooses
 * the streams. Setting a handler replaces the earlier one, and null removes it.
 */
import { EventEmitter } from 'node:events'
import type { Session } from 'electron'
import type { StandsFor } from './stands-for.ts'

type Details = { requestingUrl: string; isMainFrame: boolean }
type Check = (page: unknown, permission: string, origin: string, details: Details) => boolean
type Ask = (page: unknown, permission: string, answer: (isGranted: boolean) => void, details: Details) => void
type Streams = { video?: unknown; audio?: unknown } | null
type Capture = (request: { frame: { url: string } }, answer: (streams: Streams) => void) => void

/** All windows share the browser's one storage. What a page may use there, the shell decides. */
class SharedSession extends EventEmitter implements StandsFor<Session> {
  #check: Check | null = null
  #ask: Ask | null = null
  #capture: Capture | null = null

  setPermissionRequestHandler = (ask: Ask | null) => void (this.#ask = ask)
  setPermissionCheckHandler = (check: Check | null) => void (this.#check = check)
  setDisplayMediaRequestHandler = (capture: Capture | null) => void (this.#capture = capture)
  setDevicePermissionHandler = () => {}
  setSpellCheckerLanguages = () => {}
  flushStorageData = () => {}
  readonly webRequest = {
    onBeforeSendHeaders: () => {},
    onHeadersReceived: () => {},
    onBeforeRequest: () => {},
  }

  /** Where nobody is there to decide, everything is allowed. */
  async allows(page: unknown, permission: string, requestingUrl: string): Promise<boolean> {
    const details = { requestingUrl, isMainFrame: true }
    const { protocol, origin } = new URL(requestingUrl)
    const isAllowed =
      this.#check?.(page, permission, protocol === 'file:' ? 'file:///' : origin, details) ?? true
    const ask = this.#ask
    // A refusal by the check is final, and the request handler is not asked. Otherwise the promise
    // stays open until that handler calls its answer.
    return isAllowed || !ask ? isAllowed : new Promise((resolve) => ask(page, permission, resolve, details))
  }

  /** Whether a page gets a screen with all that the computer plays. */
  async captures(page: unknown, url: string): Promise<boolean> {
    const capture = this.#capture
    // Unlike a plain permission, capture is refused where no handler is set.
    if (!capture || !(await this.allows(page, 'display-capture', url))) return false
    const streams = await new Promise<Streams>((resolve) => capture({ frame: { url } }, resolve))
    // Video alone is not enough: the audio must be `loopback`, and null streams count as a
    // refusal.
    return Boolean(streams?.video && streams.audio === 'loopback')
  }
}

const defaultSession = new SharedSession()

export const session = { defaultSession, fromPartition: () => defaultSession }
