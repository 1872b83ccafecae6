import type { CallPlatform, InstantSessionType } from '@/services/browser-extension/types'
import type { PopupRequest } from '../shared/messages'
import type { IconName } from './icons'
import type { RecordingPill, RecordingTimes } from './recording-pill'

export type Tile = 'mark' | 'starting' | 'failed' | 'done'

export interface PopupAction {
  label: string
  request: PopupRequest
  /** In place of icon and label while the request runs. */
  pendingLabel?: string
  icon?: IconName
  /** For what cannot be undone: Enter, or a second click, may still belong to the step before. */
  ignoresEnter?: boolean
  /** Asks first. */
  confirm?: boolean
}

export interface PopupMenu {
  label: string
  icon: IconName
  items: readonly { label: string; icon: IconName; visitType: InstantSessionType }[]
}

/** One screen of the popup, from top to bottom; what is absent is not drawn. */
export interface PopupContent {
  progress?: boolean
  recording?: RecordingTimes & { pill: RecordingPill }
  /** Draws the lead block, of which tile, platform and body are parts. */
  title?: string
  tile?: Tile
  platform?: CallPlatform | null
  body?: string
  pinHint?: boolean
  text?: string
  toolbarDemo?: { badge: string; isFailed?: boolean }
  shortcut?: string | null
  note?: string
  /** The question about the end of the session stands in place of the buttons. */
  confirming?: boolean
  primary?: PopupAction
  secondary?: PopupAction
  menu?: PopupMenu
  footnote?: string
  help?: PopupAction
  /** Shows the way to the toolbar button. */
  pointsUp?: boolean
}
