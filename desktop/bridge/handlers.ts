import type { WebContents } from 'electron'
import type { Messages, Requests } from './channels'

/** The page that asks or tells. All windows run the same screens, so only this says which window it is. */
export type Sender = Pick<WebContents, 'id' | 'isDestroyed' | 'send'>

/** What answers each request. A failure reaches the page. */
export type RequestHandlers = {
  [Channel in keyof Requests]: (
    sender: Sender,
    ...sent: Requests[Channel]['sent']
  ) => Requests[Channel]['answer'] | Promise<Requests[Channel]['answer']>
}

export type MessageHandlers = {
  [Channel in keyof Messages]: (sender: Sender, ...sent: Messages[Channel]) => void
}

/**
 * Only the main window's page records, signs in and shows the buttons behind these channels. From another window they
 * come too late or by mistake, and could end a recording or sign somebody out.
 */
const MAIN_WINDOW_ONLY = new Set<string>([
  'auth:store-token',
  'auth:delete-token',
  'app:relaunch',
  'updater:quit-and-install',
  'system-audio:start',
  'system-audio:stop',
  'notch:state-change',
  'notch:session-ended',
  'session:start-pending',
  'session:asked-start-missed',
  'session:asked-start-settled',
  'audio:set-upload-pending',
  'typed-text:set-pending',
  'app:work-finished',
  'notifications:session-event',
  'reminders:start-failed',
  'reminders:sync-visits',
  'visits:sync-startable',
] satisfies (keyof Requests | keyof Messages)[])

type Hear = (event: { sender: Sender }, ...sent: unknown[]) => unknown

/** The shell's end of the bridge to its pages. */
interface ShellEnd {
  handle(channel: string, answer: Hear): void
  on(channel: string, take: Hear): unknown
}

interface HandlingOptions {
  ipcMain: ShellEnd
  isFromMainWindow: (sender: Sender) => boolean
  requests: Partial<RequestHandlers>
  messages: Partial<MessageHandlers>
}

export function registerHandlers({ ipcMain, isFromMainWindow, requests, messages }: HandlingOptions) {
  const isAllowed = (channel: string, sender: Sender) =>
    !MAIN_WINDOW_ONLY.has(channel) || isFromMainWindow(sender)

  for (const [channel, answer] of Object.entries(requests))
    ipcMain.handle(channel, async ({ sender }, ...sent) => {
      if (!isAllowed(channel, sender)) throw new Error(`Only the main window may ask for ${channel}`)
      try {
        return await Reflect.apply(answer, undefined, [sender, ...sent])
      } catch (error) {
        throw withoutPath(error)
      }
    })

  for (const [channel, take] of Object.entries(messages))
    ipcMain.on(channel, ({ sender }, ...sent) => {
      if (isAllowed(channel, sender)) Reflect.apply(take, undefined, [sender, ...sent])
    })
}

/** Pages report what fails, and the path of a file may name whoever uses the computer, or a patient. */
const withoutPath = (error: unknown) =>
  error instanceof Error && 'path' in error && 'code' in error ? new Error(String(error.code)) : error
