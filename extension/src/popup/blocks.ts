/*
 * Builds the parts of the popup that take no presses, from the lead block with its tile to the
 * progress bar. What is mere picture goes through `decoration`, which hides it from screen
 * readers, so nothing that has to be read out may stand in there.
 */
import { CALL_PLATFORM_NAME } from '@/services/browser-extension/constants'
import type { CallPlatform } from '@/services/browser-extension/types'
import { element } from '../shared/element'
import { icon } from './icons'
import type { PopupContent, Tile } from './popup-content'

// The pieces of the popup that only show something.

export const paragraph = (className: string, text: string) => element('p', { class: className }, text)

const decoration = (className: string, ...content: Node[]) =>
  element('div', { class: className, 'aria-hidden': 'true' }, ...content)

/** Two drawings, for a dark one would be lost on a dark ground. */
function productMark(): HTMLElement {
  // The browser takes this source in the dark scheme and the `img` otherwise; a source counts only
  // if it stands before the `img`.
  const onDark = element('source', { srcset: 'mark-dark.svg', media: '(prefers-color-scheme: dark)' })
  return element('picture', { class: 'product-mark' }, onDark, element('img', { src: 'mark.svg', alt: '' }))
}

/**
 * Functions rather than finished nodes, for a node can stand in only one place: each call draws a
 * new one.
 */
const TILE: Record<Tile, () => Node> = {
  mark: productMark,
  // The second argument replaces the default class, so `icon` has to be named again.
  starting: () => icon('loader', 'icon spinning'),
  done: () => icon('circle-check'),
  failed: () => icon('circle-alert'),
}

export const platformChip = (platform: CallPlatform) =>
  element('span', { class: 'platform' }, icon('video'), CALL_PLATFORM_NAME[platform])

/**
 * The title is always there; platform and body are left out when they are missing, and the tile
 * falls back to the mark.
 */
export function leadBlock(title: string, { tile = 'mark', platform, body }: PopupContent): HTMLElement {
  return element(
    'div',
    { class: 'lead' },
    decoration(`tile ${tile}`, TILE[tile]()),
    element(
      'div',
      { class: 'lead-text' },
      element('h1', {}, title),
      platform && platformChip(platform),
      body && paragraph('body', body),
    ),
  )
}

/** A small picture of the browser's toolbar, with the button to press. */
export function toolbarDemo({ badge, isFailed = false }: NonNullable<PopupContent['toolbarDemo']>) {
  const button = element(
    'div',
    { class: 'demo-button' },
    productMark(),
    element('span', { class: isFailed ? 'demo-badge failed' : 'demo-badge' }, badge),
  )
  return decoration('toolbar-demo', element('div', { class: 'demo-address' }), icon('extensions'), button)
}

export const pointer = () => decoration('pointer', icon('arrow-up'))

export const progressBar = () => decoration('progress')
