/*
 * Ties a page's port to the rest of the background. On connecting, the page is registered, greeted
 * and sent the queued events; from then on its messages are dispatched by type through one shared
 * inbox. Answers to commands go back to whoever waits in commands.ts. When the port goes, the
 * tab's handoff, session state and open commands are cleared together.
 */
import { clearAwaitingAppTab } from '../call/active-call'
import { surfaceAlert } from '../toolbar/alert-surface'
import { keepAlertsFor } from '../toolbar/alerts'
import { flushQueuedEvents } from './analytics'
import { forgetAppCommands, greetApp, settleAppCommand } from './commands'
import type { AppMessage } from '@/services/browser-extension/messages/app-messages'
import type { AppInbox, AppPort } from './app-ports'
import { forgetAppTab, receiveSessionState } from './reported-sessions'
import { registerAppPort } from './app-tabs'
import { endHandoff } from '../call/call-handoff'
import { showCallToWaitingApp } from '../call/show-call'
import { openMeetingTab } from './meeting-tab'
import { syncPresentation } from '../toolbar/presentation'
import { focusCapturedTab } from '../call/tab-capture'

/** A page of the application hears what was held for it, how the extension is set up, then sends off usage events. */
export async function connectApp(port: AppPort): Promise<void> {
  const tabId = registerAppPort(port, inbox)
  if (tabId === null) return
  await greetApp(tabId)
  await flushQueuedEvents(tabId)
}

const inbox: AppInbox = {
  receive: (tabId, message) => {
    void handle(tabId, message).catch(() => undefined)
  },
  // stopAwaiting runs up to its first await, then the two calls below finish before it goes on. So
  // syncPresentation comes when the tab's session is already forgotten.
  gone: (tabId) => {
    void stopAwaiting(tabId).catch(() => undefined)
    forgetAppTab(tabId)
    // Waiters get null now: a pending start fails with NO_ANSWER at once, not after its 25
    // seconds.
    forgetAppCommands(tabId)
  },
}

/**
 * The last branch takes what the others leave, by type the two command results; a new kind of
 * message without a branch would not compile there.
 */
async function handle(tabId: number, message: AppMessage): Promise<void> {
  if (message.type === 'app-hello') await meet(message.userId)
  else if (message.type === 'session-state') receiveSessionState(tabId, message)
  else if (message.type === 'await-call-tab-cancel') await stopAwaiting(tabId)
  else if (message.type === 'focus-call-tab') await showCallToWaitingApp(tabId)
  else if (message.type === 'focus-captured-tab') await focusCapturedTab()
  else if (message.type === 'open-meeting') await openMeetingTab(message.url)
  else if (message.type === 'app-alert') await surfaceAlert(tabId, message.alertId, message.alert)
  else settleAppCommand(message)
}

async function meet(userId: number | undefined) {
  if (userId === undefined) return
  await keepAlertsFor(userId)
  await syncPresentation()
}

async function stopAwaiting(tabId: number) {
  endHandoff(tabId)
  await clearAwaitingAppTab(tabId)
  await syncPresentation()
}
