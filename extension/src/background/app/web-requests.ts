import { BROWSER_EXTENSION_CAPABILITY } from '@/services/browser-extension/constants'
import type {
  AwaitCallTabResponse,
  CaptureCallTabResponse,
  PingResponse,
  WebRequest,
} from '@/services/browser-extension/messages/web-requests'
import { awaitAppTab } from '../call/active-call'
import { endHandoff } from '../call/call-handoff'
import { followClinician } from '../call/follow-clinician'
import { readCallFor } from '../call/session-call'
import { readExtensionState } from '../toolbar/extension-state'
import { logInfo } from '../log'
import { syncPresentation } from '../toolbar/presentation'
import { openPopupOverCall } from '../call/show-call'
import { captureCallTab } from '../call/tab-capture'

export function handleWebRequest(
  { type }: WebRequest,
  senderTabId: number | undefined,
): Promise<PingResponse | AwaitCallTabResponse | CaptureCallTabResponse> {
  if (type === 'ping') return buildPong()
  return type === 'await-call-tab' ? awaitCallTab(senderTabId) : captureCallTab(senderTabId)
}

async function buildPong(): Promise<PingResponse> {
  return {
    type: 'pong',
    version: chrome.runtime.getManifest().version,
    capabilities: Object.values(BROWSER_EXTENSION_CAPABILITY),
    ...(await readExtensionState()),
  }
}

/** From now on a click on the call's tab gives the call to the page that asked. */
async function awaitCallTab(appTabId: number | undefined): Promise<AwaitCallTabResponse> {
  const call = await readCallFor(appTabId)
  if (appTabId !== undefined) {
    endHandoff(appTabId)
    await awaitAppTab(appTabId)
    await syncPresentation()
    logInfo('Halvend waits for the call tab')
    // A recorded call that was joined again asks while the clinician is in it.
    if (call) void openPopupOverCall(call.tabId).catch(() => undefined)
    // Until now the next one may have counted as a look at who waits.
    else void followClinician().catch(() => undefined)
  }
  return {
    type: 'await-call-tab-result',
    callDetected: call !== null,
    platform: call?.platform ?? null,
    popupOpened: false,
  }
}
