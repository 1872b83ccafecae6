import type { InstantSessionType } from '@/services/browser-extension/types'
import { pinCallout } from '../shared/pin-callout'
import { shortcutHint } from '../shared/shortcut-hint'
import type { PopupAlert, PopupRequest } from '../shared/messages'
import { alertBanner } from './alert-banner'
import { leadBlock, paragraph, platformChip, pointer, progressBar, toolbarDemo } from './blocks'
import { actionButton, endConfirmation, helpLine, type Press } from './buttons'
import { instantMenu } from './instant-menu'
import type { PopupContent } from './popup-content'
import { recordingRow } from './recording-row'

interface Choices {
  /** In a popup that opens by itself, a space that was typed elsewhere must not press the first button. */
  isAskedFor: boolean
  onRequest: (request: PopupRequest) => void
  onInstantSession: (visitType: InstantSessionType) => void
}

export type ShowContent = (content: PopupContent, alert: PopupAlert | null) => void

/** Draws one content at a time into the region, and reports what the clinician chooses there, once. */
export function createScreen(
  region: HTMLElement,
  { isAskedFor, onRequest, onInstantSession }: Choices,
): ShowContent {
  let drawing = new AbortController()
  let takesFocus = isAskedFor

  const lock = () => region.querySelectorAll('button').forEach((button) => (button.disabled = true))

  return function show(content, alert) {
    drawing.abort()
    drawing = new AbortController()
    const { signal } = drawing

    const press: Press = (action, button) => {
      takesFocus = true
      if (action.confirm) {
        show({ ...content, confirming: true }, alert)
        return
      }
      lock()
      if (action.pendingLabel) button.replaceChildren(action.pendingLabel)
      onRequest(action.request)
    }
    const pick = (visitType: InstantSessionType) => {
      takesFocus = true
      lock()
      onInstantSession(visitType)
    }
    const buttons = content.confirming
      ? endConfirmation(press, () => show({ ...content, confirming: false }, alert))
      : buttonsOf(content, press, pick, signal)

    region.replaceChildren(
      ...[
        content.progress && progressBar(),
        alert && alertBanner(alert),
        ...informationOf(content, signal),
        buttons,
        content.footnote && paragraph('footnote', content.footnote),
        content.help && helpLine(content.help, press),
        content.pointsUp && pointer(),
      ].filter((block) => block instanceof Node),
    )
    region.classList.toggle('points-up', content.pointsUp === true)
    region.setAttribute('aria-busy', 'false')
    if (!takesFocus) return
    // Cancel stands last.
    const offered = [...(buttons?.querySelectorAll('button') ?? [])]
    offered.at(content.confirming ? -1 : 0)?.focus()
  }
}

function informationOf(content: PopupContent, signal: AbortSignal) {
  const { recording, platform, title, text, shortcut, note } = content
  return [
    recording && recordingRow(recording, signal),
    recording && platform && platformChip(platform),
    title && leadBlock(title, content),
    content.pinHint && pinCallout(),
    text && paragraph('text', text),
    content.toolbarDemo && toolbarDemo(content.toolbarDemo),
    shortcut && shortcutHint(shortcut),
    note && paragraph('note', note),
  ]
}

function buttonsOf(
  { primary, secondary, menu }: PopupContent,
  press: Press,
  pick: Choices['onInstantSession'],
  signal: AbortSignal,
): HTMLElement | null {
  if (!primary && !secondary && !menu) return null
  const buttons = document.createElement('div')
  buttons.className = 'buttons'
  if (primary) buttons.append(actionButton('primary', primary, press))
  if (secondary) buttons.append(actionButton('secondary', secondary, press))
  if (menu) buttons.append(instantMenu(menu, pick, signal))
  return buttons
}
