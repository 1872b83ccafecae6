/*
 * Maps the state of a dictation to translated text: a status line and, where the user has
 * something to do next, a hint.
 */
import { t } from '@/i18n'
import { isDesktopMac } from '@/utils/client-environment'
import type { DictateActivity } from '@desktop/bridge-records'

export type DictationCopy = { status: string; hint?: string }

/** What the widget says about a dictation; nothing while there is none. */
export function getDictationCopy({ state, latched, blockedReason }: DictateActivity): DictationCopy | null {
  // There is no default case: with each state returning by itself, a state added to the type shows
  // up as a compile error here.
  switch (state) {
    case 'listening':
      // A latched dictation goes on without a held key, so its hint is about stopping rather than
      // releasing.
      return latched
        ? { status: t('dictate.overlay.handsFree'), hint: t('widget.dictation.stopToPaste') }
        : { status: t('dictate.overlay.listening'), hint: t('widget.dictation.releaseToPaste') }
    case 'transcribing':
      return { status: t('dictate.overlay.transcribing') }
    case 'done': {
      const shortcut = isDesktopMac ? '⌘V' : 'Ctrl+V'
      return {
        status: t('widget.dictation.transcribed'),
        hint: t('widget.dictation.pasteHint', { shortcut }),
      }
    }
    case 'cancelled':
      return { status: t('widget.dictation.cancelled') }
    case 'error':
      return { status: t('dictate.overlay.error') }
    case 'blocked':
      // Blocked without a reason yields null, the same as idle, since the text key is built from
      // the reason.
      return blockedReason && { status: t(`dictate.overlay.blocked.${blockedReason}`) }
    case 'idle':
      return null
  }
}
