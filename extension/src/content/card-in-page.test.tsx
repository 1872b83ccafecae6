/*
 * Checks in a real browser page what the card shows, when it is drawn anew and how it holds out
 * against the page around it. The card's shadow root is closed, so `open` spies on `attachShadow`
 * and `find` searches the root that the spy recorded. A test therefore calls `open` before it
 * applies a state.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import type { CallCardState } from '../shared/messages'
import { createCardInPage } from './card-in-page'

const SHOWN: CallCardState = { type: 'call-card-state', show: true, pinned: true, shortcut: null }

const hosts = () => [...document.querySelectorAll<HTMLElement>('halvend-call-card')]

/** The page cannot look into the card; a test can, if it is there when the card is made. */
function open(onDismiss = () => {}) {
  // The spy lets the real method run and only records the root that it returns.
  const attach = vi.spyOn(Element.prototype, 'attachShadow')
  const apply = createCardInPage(onDismiss)
  // Applying null takes out the card and its fullscreen listener, so the next test starts with an
  // empty page.
  onTestFinished(() => {
    apply(null)
    vi.restoreAllMocks()
  })
  const find = (selector: string) => {
    // The latest root counts, as each redraw makes a new one. Before the first there is none, and
    // `find` gives an empty list.
    const root: unknown = attach.mock.results.at(-1)?.value
    return root instanceof ShadowRoot ? [...root.querySelectorAll<HTMLElement>(selector)] : []
  }
  return { apply, find }
}

// Null for `pinned` shows no callout, because the card asks for exactly false. Both spellings of
// the shortcut give three keys, and the plus signs are not shown.
test.each([
  { pinned: false, shortcut: 'Alt+Shift+C', callouts: 1, hint: 'Or press AltShiftC on this tab.', keys: 3 },
  { pinned: null, shortcut: '⌥⇧C', callouts: 0, hint: 'Or press ⌥⇧C on this tab.', keys: 3 },
  { pinned: true, shortcut: null, callouts: 0, hint: undefined, keys: 0 },
])('pinned $pinned, shortcut $shortcut', ({ pinned, shortcut, callouts, hint, keys }) => {
  const { apply, find } = open()
  apply({ ...SHOWN, pinned, shortcut })
  expect({
    callouts: find('.pin-callout').length,
    hint: find('.shortcut')[0]?.textContent,
    keys: find('kbd').length,
  }).toEqual({ callouts, hint, keys })
})

test('one card, drawn anew only for news or when the page threw it out', () => {
  const { apply } = open()
  apply(null)
  apply({ ...SHOWN, show: false })
  expect(hosts()).toEqual([])

  apply(SHOWN)
  const [first] = hosts()
  // A copy with the same values gives the same key, `true|`, so the card stays.
  apply({ ...SHOWN })
  expect(hosts()).toEqual([first])
  // The key is still the same after this, but the host is no longer connected, so the next call
  // draws again.
  first?.remove()
  apply(SHOWN)
  expect(hosts()).toHaveLength(1)
  // The key becomes `false|`; the old card goes before the new one is added, so there is still
  // one.
  apply({ ...SHOWN, pinned: false })
  expect(hosts()).toHaveLength(1)
  apply({ ...SHOWN, show: false })
  expect(hosts()).toEqual([])
})

test('a page that hides, covers and turns all it can, and takes every key, leaves the card alone', async () => {
  const style = document.createElement('style')
  // The host's own `!important` rules win over these, and its `all: initial` also undoes the
  // rotation. The cover has the highest z-index, yet a popover lies in the top layer above it.
  style.textContent = `
    * { visibility: hidden !important; font-size: 60px !important; rotate: 20deg; opacity: 0 !important }
    halvend-call-card { display: none !important; inset: 50% auto auto 0 !important }
    body::after { content: ''; position: fixed; inset: 0; z-index: 2147483647 }`
  document.head.append(style)
  const heard = vi.fn()
  // Capturing on the window comes before the card's own listener and stops a space from clicking
  // the button, so only the button's keydown handler can close the card.
  const takeKeys = (event: Event) => event.preventDefault()
  window.addEventListener('keydown', takeKeys, true)
  document.addEventListener('keydown', heard)
  onTestFinished(() => {
    style.remove()
    window.removeEventListener('keydown', takeKeys, true)
    document.removeEventListener('keydown', heard)
  })

  const onDismiss = vi.fn()
  const { apply, find } = open(onDismiss)
  apply(SHOWN)
  const [host] = hosts()
  const { right, top, width } = host?.getBoundingClientRect() ?? new DOMRect()
  const pageWidth = document.documentElement.clientWidth
  expect({ fromRight: pageWidth - right, top, width }).toEqual({ fromRight: 12, top: 12, width: 320 })
  // The point is 88 px in from the card's right edge and 28 px below its top. From outside,
  // anything in the shadow root counts as the host.
  expect(document.elementFromPoint(pageWidth - 100, 40)).toBe(host)

  find('button')[0]?.focus()
  await userEvent.keyboard(' ')
  expect(hosts()).toEqual([])
  expect(onDismiss).toHaveBeenCalledOnce()
  expect(heard).not.toHaveBeenCalled()
})
