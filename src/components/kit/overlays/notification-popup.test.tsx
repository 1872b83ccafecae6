import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import '../foundations/theme.css'
import { NotificationPopup } from './notification-popup'

const nextFrames = () => new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)))

/** A finger or mouse that presses the card, moves it and lets go. */
async function drag(card: Element, byPx: number) {
  const at = (x: number) => ({
    clientX: x,
    clientY: 20,
    bubbles: true,
    isPrimary: true,
    button: 0,
    buttons: 1,
  })
  card.dispatchEvent(new PointerEvent('pointerdown', at(100)))
  for (const x of [100 + byPx / 2, 100 + byPx]) {
    await nextFrames()
    card.dispatchEvent(new PointerEvent('pointermove', at(x)))
  }
  await nextFrames()
  card.dispatchEvent(new PointerEvent('pointerup', at(100 + byPx)))
  await nextFrames()
}

test.each([
  { byPx: 81, reasons: [['user']] },
  { byPx: 80, reasons: [] },
  { byPx: -200, reasons: [] },
])('a notice dragged by $byPx px is dismissed or springs back', async ({ byPx, reasons }) => {
  const onDismiss = vi.fn()
  const { container } = await render(
    <NotificationPopup.Root swipeToDismiss onDismiss={onDismiss}>
      Session in 5 minutes
    </NotificationPopup.Root>,
  )
  const card = container.querySelector('[data-slot=notification-popup]')!
  await vi.waitFor(() => expect(getComputedStyle(card).opacity).toBe('1'))

  const { left } = card.getBoundingClientRect()

  await drag(card, byPx)

  expect(onDismiss.mock.calls).toEqual(reasons)
  await vi.waitFor(() => expect(card.getBoundingClientRect().left).toBeCloseTo(left, 0))
})

test('a notice dismisses itself once its time is up, unless the time is taken away', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const onDismiss = vi.fn()
  const { rerender } = await render(
    <NotificationPopup.Root autoDismissMs={60} onDismiss={onDismiss}>
      Call detected
    </NotificationPopup.Root>,
  )
  await rerender(<NotificationPopup.Root onDismiss={onDismiss}>Call detected</NotificationPopup.Root>)
  await vi.advanceTimersByTimeAsync(120)
  expect(onDismiss).not.toHaveBeenCalled()

  await rerender(
    <NotificationPopup.Root autoDismissMs={60} onDismiss={onDismiss}>
      Call detected
    </NotificationPopup.Root>,
  )
  await vi.advanceTimersByTimeAsync(60)
  expect(onDismiss.mock.calls).toEqual([['timeout']])
  vi.useRealTimers()
})
