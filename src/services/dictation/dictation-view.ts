/*
 * Holds what a dictation shows, its idle value, and the shorter form that the shell is told.
 */
import type {
  DictateActivity,
  DictateBlockedReason,
  DictateHotkey,
  DictateLanguage,
} from '@desktop/bridge-records'
import { DICTATE_STATE } from '@desktop/dictate-defaults'

/** What a dictation looks like from outside. */
export interface DictationView {
  state: DictateActivity['state']
  blockedReason: DictateBlockedReason | null
  language: DictateLanguage | null
  /** The key that ends a hands-free dictation. */
  latchedHotkey: DictateHotkey | null
}

/**
 * Also the base of each new view, so fields left out of a change fall back to null.
 */
export const IDLE_VIEW: DictationView = {
  state: DICTATE_STATE.IDLE,
  blockedReason: null,
  language: null,
  latchedHotkey: null,
}

/**
 * Leaves the language out and reduces the hotkey to whether there is one.
 */
export const toActivity = ({ state, blockedReason, latchedHotkey }: DictationView): DictateActivity => ({
  state,
  latched: latchedHotkey !== null,
  blockedReason,
})
