/*
 * Holds ready-made actions as shared constants, so a changed label or request reaches every screen
 * that uses them.
 */
import { copy } from '../shared/copy'
import type { PopupAction } from './popup-content'

// The buttons that several screens share.

export const OPEN_APP: PopupAction = {
  label: copy('browserExtension.popup.openApp'),
  request: { type: 'open-app' },
}

/**
 * Sends the same request as `OPEN_APP`; only the label differs.
 */
export const GO_TO_APP: PopupAction = {
  label: copy('browserExtension.popup.goToApp'),
  request: { type: 'open-app' },
}

export const VIEW_SESSION: PopupAction = {
  label: copy('browserExtension.popup.viewSession'),
  request: { type: 'view-session' },
}
