/*
 * Turns what is known of a call into the content of a popup screen. The result is plain data:
 * texts are already looked up, and a button carries the request that its press stands for. The
 * screens that send the clinician to the toolbar spread `TOOLBAR_BUTTON` first and add their own
 * words.
 */
import { copy } from '../shared/copy'
import type { CopyKey } from '../shared/copy-keys'
import type { PopupContent } from './popup-content'
import type { ViewOf } from './popup-state'

// The screens about a call that has no session yet.

const TOOLBAR_BUTTON: PopupContent = {
  toolbarDemo: { badge: copy('browserExtension.toolbar.badge.call') },
  pointsUp: true,
}

/** Only the clinician's own click on the toolbar button, or its shortcut, opens a call's sound. */
export const toolbarClickContent = (
  title: CopyKey,
  { platform, shortcut, needsPin }: ViewOf<'call' | 'awaiting-call-click'>,
): PopupContent => ({
  ...TOOLBAR_BUTTON,
  title: copy(title),
  platform,
  pinHint: needsPin,
  text: copy('browserExtension.popup.autoOpened.body'),
  shortcut,
})

/**
 * Text alone: no button and no picture of the toolbar.
 */
export const noCallYetContent = (): PopupContent => ({
  title: copy('patientAudio.extensionWait.noCallTitle'),
  body: copy('patientAudio.extensionWait.noCallDescription'),
})

/**
 * A connected app gives the plain start label and no note; otherwise the label says that the app
 * opens first, and the note tells of the new tab. The request is the same in both cases. The test
 * is for null, so a tab id of 0 would still get its button.
 */
export const startCallContent = (
  { platform, appConnected }: ViewOf<'call'>,
  tabId: number | null,
): PopupContent => ({
  title: copy('browserExtension.popup.telehealthTitle'),
  platform,
  body: copy('browserExtension.popup.callOnTab.body'),
  note: appConnected ? undefined : copy('browserExtension.popup.callOnTab.newTabNote'),
  // A call on this tab is known only where the tab is.
  primary:
    tabId === null
      ? undefined
      : {
          icon: 'mic',
          label: copy(
            appConnected
              ? 'notch.meetingPrompt.startSession'
              : 'browserExtension.popup.callOnTab.openAndStart',
          ),
          pendingLabel: copy('browserExtension.popup.starting'),
          request: { type: 'start-session', tabId },
        },
})

/**
 * The button's request names a visit type and no tab, so it does not depend on a call being found.
 */
export const telehealthInstructions = ({ needsPin }: ViewOf<'no-call'>): PopupContent => ({
  ...TOOLBAR_BUTTON,
  title: copy('browserExtension.popup.telehealthInstructions.title'),
  pinHint: needsPin,
  text: copy('browserExtension.popup.telehealthInstructions.body'),
  secondary: {
    label: copy('browserExtension.popup.telehealthInstructions.startInApp'),
    request: { type: 'start-instant-session', visitType: 'telehealth' },
  },
})
