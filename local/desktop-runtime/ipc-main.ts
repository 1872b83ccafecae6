/*
 * Keeps at most one handler per channel for calls that expect a result, beside the ordinary
 * listeners of an event emitter. A call looks up its handler, waits for it and passes on the value
 * or a reworded failure.
 */
import { EventEmitter } from 'node:events'
import type { IpcMain } from 'electron'
import type { StandsFor } from './stands-for.ts'

type Handler = (event: unknown, ...values: unknown[]) => unknown

class PageMessages extends EventEmitter implements StandsFor<IpcMain> {
  #handlers = new Map<string, Handler>()

  handle = (channel: string, handler: Handler): void => {
    if (this.#handlers.has(channel)) throw new Error(`"${channel}" has a handler already.`)
    this.#handlers.set(channel, handler)
  }

  removeHandler = (channel: string): void => void this.#handlers.delete(channel)

  /** A page learns of a failure in the words that the platform puts around it. */
  async answer(channel: string, event: unknown, values: unknown[]): Promise<unknown> {
    try {
      const handler = this.#handlers.get(channel)
      if (!handler) throw new Error(`No handler registered for '${channel}'`)
      // Awaited here so that a rejected promise reaches the catch, too.
      return await handler(event, ...values)
    } catch (error) {
      // A handler on 'save' that throws Error('full') gives "Error invoking remote method 'save':
      // Error: full".
      throw new Error(`Error invoking remote method '${channel}': ${String(error)}`, { cause: error })
    }
  }
}

export const ipcMain = new PageMessages()
